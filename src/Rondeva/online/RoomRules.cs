using System.Text.Json;
using Rondeva.Engine;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>What a room's host has set, as it is sent, and the race that follows from it.</summary>
public static class RoomRules
{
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

    /// <summary>Makes a room's rules the player's own, as far as they can be set here.</summary>
    public static void Take(Table rules)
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

    /// <summary>A value that is missing, or of another kind, counts as the usual one: one player's game must not stop the others.</summary>
    public static Setup Read(RoomClient client)
    {
        var rules = client.Properties;
        var hasEyes = HasEyes(client);
        return new Setup(Mode.Online)
        {
            // Also who came at the last moment, and whose looks are still on their way: everybody in the room can win.
            Field = [.. from player in client.Players select Racer(player, hasEyes)],
            // A classic race has a single track, which chance draws anew each time.
            Levels = IsClassic(client) ? [] : Levels(rules),
            IsClassic = IsClassic(client),
            Theme = ThemeOf(rules),
            HasTrails = rules.Int("isTrail") != 1,
        }.Under(option => option.Fitting(rules.Int(Name(option))));
    }

    /// <summary>What rooms call a rule: "multiplayerBattlePoints" is "battlePoints" there.</summary>
    static string Name(Option option) => JsonNamingPolicy.CamelCase.ConvertName(option.Key.Replace("multiplayer", ""));

    /// <summary>The player's marble, as its owner wants it to be seen.</summary>
    public static Racer Racer(Friend player, bool hasEyes = true)
    {
        var skin = Looks.Find(player.Properties.Int("skinNumber") ?? 0)?.Number ?? Looks.Plain;
        return new(player.Number, skin, hasEyes ? player.Properties.Int("eyeNumber") ?? Looks.NoEyes : Looks.NoEyes,
            TrailText.Read(player.Properties.Text("trailColor") ?? "") ?? Looks.TrailOf(skin));
    }

    /// <summary>Classic marbles have none, and a host can take them off.</summary>
    public static bool HasEyes(RoomClient client) => client.Properties.Int("isEyes") != 1 && !IsClassic(client);

    public static bool IsClassic(RoomClient client) => client.Properties.Int("isClassic") == 1;

    public static Table Mine(Slot slot) => new() { ["skinNumber"] = slot.Skin, ["eyeNumber"] = slot.Eyes, ["trailColor"] = TrailText.Write(slot.Trail) };

    /// <summary>A level of nothing else than tracks that don't travel is left out.</summary>
    static int[][] Levels(Table rules)
    {
        int[][] levels =
        [
            .. from level in Enumerable.Range(1, Mode.Online.Playlist!.Amount.Fitting(rules.Int("levelsAmount")))
               let tracks = Enumerable.Range(1, Playlist.Segments).Select(segment => TrackOf(rules, level, segment)).Where(track => track != 0).ToArray()
               where tracks.Length > 0
               select tracks,
        ];
        return levels.Length > 0 ? levels : [[1]];
    }

    /// <summary>0 where there is none, or one that a player has built: these don't travel.</summary>
    static int TrackOf(Table rules, int level, int segment) =>
        rules.Int($"level{level}_{segment}") is { } track && Tracks.TrackLibrary.All.Contains(track) ? track : 0;

    static Theme ThemeOf(Table rules)
    {
        var number = rules.Int("roomColorTheme") ?? 1;
        if (Theme.Customs.SlotOf(number) is null)
            return Theme.Of(number);
        Colour Mixed(string part) => Colour.Of(channel => rules.Float($"room{part}color{channel}") ?? 0);
        return new(Mixed("BG"), Mixed("Obs"));
    }
}
