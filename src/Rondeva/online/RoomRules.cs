using System.Text.Json;
using Rondeva.Engine;
using Rondeva.Rooms;
using Rondeva.Tracks;

namespace Rondeva.Online;

/// <summary>What a room's host has set. In the host's game these are the player's own settings; in all others the room's lie over them.</summary>
public static class RoomRules
{
    /// <summary>So many of the classic levels are for friends.</summary>
    const int ClassicLevels = 29;

    static readonly string[] parts = ["BG", "Obs"];

    /// <summary>From the player's own settings for online races.</summary>
    public static Table Mine()
    {
        var (mode, theme) = (Mode.Online, Player.currenttheme.Value);
        var table = new Table
        {
            ["levelsAmount"] = mode.Playlist!.Amount.Value,
            ["levelsTracks"] = 1,
        };
        foreach (var rule in mode.Rules)
            table[Name(rule.Option)] = rule.Option.Value;
        for (var level = 1; level <= Playlist.Levels; level++)
            for (var segment = 1; segment <= Playlist.Segments; segment++)
                table[$"level{level}_{segment}"] = mode.Playlist[level, segment];
        table["roomColorTheme"] = theme;
        table["isEyes"] = Player.isEyes.Value;
        table["isTrail"] = Player.isTrail.Value;
        table["isCountdown"] = Player.isCountdown.Value;
        foreach (var part in parts)
            foreach (var channel in Colour.Channels)
                table[$"room{part}color{channel}"] = Theme.Customs.SlotOf(theme) is { } custom
                    ? Settings.GetFloat(Theme.Key(custom, part, channel))
                    : (object)0.0;
        return table;
    }

    /// <summary>What is missing, or of another kind, counts as the usual: one player's game must not stop the others.</summary>
    static void Take(Table rules)
    {
        var mode = Mode.Online;
        foreach (var option in mode.Rules.Select(rule => rule.Option).Append(mode.Playlist!.Amount))
            option.Value = option.Fitting(rules.Int(Name(option)));
        for (var level = 1; level <= Playlist.Levels; level++)
            for (var segment = 1; segment <= Playlist.Segments; segment++)
                mode.Playlist[level, segment] = TrackOf(rules, level, segment);
        Player.isEyes.IsOn = rules.Int("isEyes") != 1;
        Player.isTrail.IsOn = rules.Int("isTrail") != 1;
        var theme = rules.Int("roomColorTheme") ?? 1;
        var custom = Theme.Customs.SlotOf(theme);
        Player.currenttheme.Value = custom is null ? Math.Clamp(theme, 1, Theme.BuiltIn.Length) : theme;
        if (custom is not { } slot)
            return;
        Theme.SetMade(slot);
        foreach (var part in parts)
            foreach (var channel in Colour.Channels)
                Settings.Set(Theme.Key(slot, part, channel), rules.Float($"room{part}color{channel}") ?? 0);
    }

    /// <summary>From now on the player's settings are those of the room, until they are given back.</summary>
    public static void Borrow(RoomClient room) => Settings.Borrow(() => Take(room.Properties));

    /// <summary>For the host too: what was set after the start came too late for the others.</summary>
    public static Setup Race(RoomClient room)
    {
        Borrow(room);
        return Setup.Of(Mode.Online) with
        {
            Field = [.. from player in room.Players select Racer(player, HasEyes(room))],
            Levels = IsClassic(room)
                ? [.. Enumerable.Range(TrackLibrary.FirstClassic, ClassicLevels).Select(track => new[] { track })]
                : [.. Mode.Online.Levels.Where(tracks => tracks.Length > 0).DefaultIfEmpty([1])],
            IsClassic = IsClassic(room),
            HasCountdown = true,
        };
    }

    /// <summary>What rooms call a rule: "multiplayerBattlePoints" is "battlePoints" there.</summary>
    static string Name(Option option) => JsonNamingPolicy.CamelCase.ConvertName(option.Key.Replace("multiplayer", ""));

    /// <summary>The marble, as the player wants it to be seen.</summary>
    public static Racer Racer(Friend player, bool hasEyes = true)
    {
        var skin = Looks.Find(player.Properties.Int("skinNumber") ?? 0)?.Number ?? Looks.Plain;
        return new(player.Number, skin, hasEyes ? player.Properties.Int("eyeNumber") ?? Looks.NoEyes : Looks.NoEyes,
            TrailText.Read(player.Properties.Text("trailColor") ?? "") ?? Looks.TrailOf(skin));
    }

    /// <summary>Classic marbles have none, and a host can take them off.</summary>
    public static bool HasEyes(RoomClient room) => room.Properties.Int("isEyes") != 1 && !IsClassic(room);

    public static bool IsClassic(RoomClient room) => room.Properties.Int("isClassic") == 1;

    /// <summary>What a marble wears, for all others to see.</summary>
    public static Table Worn(Slot slot) => new() { ["skinNumber"] = slot.Skin, ["eyeNumber"] = slot.Eyes, ["trailColor"] = TrailText.Write(slot.Trail) };

    /// <summary>0 where there is none, or one that a player has built: these don't travel.</summary>
    static int TrackOf(Table rules, int level, int segment) =>
        rules.Int($"level{level}_{segment}") is { } track && TrackLibrary.All.Contains(track) ? track : 0;
}
