using Rondeva.Tracks;

namespace Rondeva.Hub;

/// <summary>Puts pieces of track into the levels of a playlist.</summary>
public sealed class SegmentPicker(MainMenu menu)
{
    /// <summary>Tracks on each page of the choice; the player's own come last.</summary>
    public static readonly int[][] Pages = [.. TrackLibrary.All.Concat(Playlist.Customs.Numbers).Chunk(28)];

    /// <summary>Levels on each page of the playlist.</summary>
    public const int LevelsOnPage = 5;

    int levelPage = 1;

    /// <summary>The piece being chosen.</summary>
    int level = 1, segment = 1;

    /// <summary>The one that is being edited.</summary>
    public Playlist Playlist => menu.Mode.Playlist ?? Mode.Elimination.Playlist!;

    /// <summary>The open page of the playlist, from 1.</summary>
    public int LevelPage
    {
        get => Math.Min(levelPage, LastLevelPage);
        set => levelPage = value;
    }

    /// <summary>A broad window shows all levels at once.</summary>
    public int LastLevelPage => menu.Scene.IsBroad ? 1 : (Playlist.Amount + LevelsOnPage - 1) / LevelsOnPage;

    /// <summary>The open page of the choice, from 1.</summary>
    public int ChoicePage { get; set; } = 1;

    /// <summary>The last one that has anything.</summary>
    public int LastChoicePage => Array.FindLastIndex(Pages, page => page.Any(IsThere)) + 1;

    /// <summary>What the piece is now.</summary>
    public int Track => Playlist[level, segment];

    public bool IsThere(int track) => Playlist.Customs.SlotOf(track) is not { } custom || Playlist.TakesOwn && Playlist.IsSaved(custom);

    /// <summary>The player has built tracks that can't stand there.</summary>
    public bool MissesOwn => !Playlist.TakesOwn && Playlist.Customs.Slots.Any(Playlist.IsSaved);

    /// <summary>Opens the choice on the page of the piece that is there.</summary>
    public void ClickLevel(int ofLevel, int ofSegment)
    {
        (level, segment) = (ofLevel, ofSegment);
        ChoicePage = Math.Clamp(Array.FindIndex(Pages, page => Track <= page[^1]) + 1, 1, LastChoicePage);
        menu.Page = Page.Segments;
    }

    public void LevelPick(int track)
    {
        Playlist[level, segment] = track;
        LevelLeave();
    }

    public void LevelRemove(int ofLevel, int ofSegment) => Playlist[ofLevel, ofSegment] = 0;

    public void LevelLeave() => menu.TracksClick();
}
