using System.Diagnostics;
using System.Globalization;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class SettingsTests : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Everything_comes_back_as_it_was()
    {
        var before = CultureInfo.CurrentCulture;
        var commas = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        commas.NumberFormat.NumberDecimalSeparator = ",";
        commas.NumberFormat.NegativeSign = "~";
        float[] floats = [0.1f, -1 / 3f, float.MaxValue, float.Epsilon, 16777216, float.NaN, float.NegativeInfinity];
        string[] texts = ["", "Zoë \"the\\n\" 球 🏁", "two\nlines\r\n\tand a tab\\", "sum 0\n"];
        try
        {
            CultureInfo.CurrentCulture = commas;
            Settings.Open(folder.Path);
            for (var i = 0; i < floats.Length; i++)
                Settings.Set($"float{i}", floats[i]);
            for (var i = 0; i < texts.Length; i++)
                Settings.Set(texts[i] + i, texts[i]);
            Settings.Set("Emeralds", int.MinValue);
            Settings.Set("emeralds", 7);
            Settings.Set("gone", 1);
            Settings.Remove("gone");

            CultureInfo.CurrentCulture = before;
            Settings.Open(folder.Path);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }

        Assert.Equal(floats, floats.Select((_, i) => Settings.GetFloat($"float{i}")));
        Assert.Equal(texts, texts.Select((text, i) => Settings.GetText(text + i)));
        Assert.True(Settings.Has("0"));
        Assert.Equal((int.MinValue, 7), (Settings.GetInt("Emeralds"), Settings.GetInt("emeralds")));
        Assert.False(Settings.Has("gone"));
    }

    [Fact]
    public void What_is_borrowed_hides_the_player_s_own_and_is_never_stored()
    {
        Settings.Open(folder.Path);
        Settings.Set("name", "own");
        Settings.Borrow(() =>
        {
            Settings.Set("name", "the room's");
            Settings.Set("rounds", 3);
        });
        Settings.Set("name", "changed there");

        Assert.Equal(("changed there", 3, true), (Settings.GetText("name"), Settings.GetInt("rounds"), Settings.Has("rounds")));
        Settings.Open(folder.Path);
        Assert.Equal(("own", false), (Settings.GetText("name"), Settings.Has("rounds")));
    }

    [Fact]
    public void One_kind_is_read_as_another()
    {
        Settings.Set("int", 15);
        Settings.Set("float", 15.9f);
        Settings.Set("text", "15");

        Assert.Equal((15, 15, 0, 0), (Settings.GetInt("int"), Settings.GetInt("float"), Settings.GetInt("text"), Settings.GetInt("none")));
        Assert.Equal((15f, 15.9f, 0f), (Settings.GetFloat("int"), Settings.GetFloat("float"), Settings.GetFloat("text")));
        Assert.Equal(("", "15", ""), (Settings.GetText("int"), Settings.GetText("text"), Settings.GetText("none")));
    }

    [Fact]
    public void Half_a_letter_doesnt_keep_the_rest_from_being_saved()
    {
        Settings.Open(folder.Path);
        Settings.Set("name", "AB🏁"[..3]);
        Settings.Set("emeralds", 15);

        Settings.Open(folder.Path);

        Assert.StartsWith("AB", Settings.GetText("name"));
        Assert.Equal(15, Settings.GetInt("emeralds"));
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("one digit changed")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("endless")]
    public void A_damaged_file_gives_way_to_the_last_good_one(string damage)
    {
        var file = Path.Combine(folder.Path, "settings.txt");
        Settings.Open(folder.Path);
        Settings.Set("emeralds", 15);
        Settings.Open(folder.Path);
        Settings.Set("emeralds", 16);
        Settings.Close();
        var damaged = File.ReadAllText(file);
        damaged = damage switch
        {
            "cut short" => damaged[..^20],
            "one digit changed" => damaged.Replace("16", "96"),
            _ => "",
        };
        File.WriteAllText(file, damaged);
        if (damage == "gone")
            File.Delete(file);
        if (damage == "endless")
            using (var stream = File.OpenWrite(file))
                stream.SetLength(3L << 30);

        var (log, screen) = (new StringWriter(), Console.Error);
        Console.SetError(log);
        Settings.Open(folder.Path);
        Console.SetError(screen);
        Assert.Equal(15, Settings.GetInt("emeralds"));
        if (damage != "gone")
        {
            var aside = Assert.Single(Directory.GetFiles(folder.Path, "*damaged*"));
            if (damage != "endless")
                Assert.Equal(damaged, File.ReadAllText(aside));
            Assert.Contains("damaged", log.ToString());
            Game.Frame(0);
            Assert.Contains("older copy", ((Label)Scenes.Find("NoticeText")!).Text);
        }

        Settings.Set("emeralds", 17);
        Settings.Open(folder.Path);
        Assert.Equal(17, Settings.GetInt("emeralds"));
    }

    [Fact]
    public void A_failed_save_is_tried_again()
    {
        var obstacle = Path.Combine(folder.Path, "settings.next.txt");
        Settings.Open(folder.Path);
        Directory.CreateDirectory(obstacle);
        Settings.Set("emeralds", 15);
        Settings.Flush();
        Assert.True(SpinWait.SpinUntil(IsTold, 5000));

        Directory.Delete(obstacle);
        Settings.Open(folder.Path);
        Assert.Equal(15, Settings.GetInt("emeralds"));

        static bool IsTold()
        {
            Game.Frame(0);
            return Scenes.Find("NoticeText") is Label notice && notice.Text.Contains("can't be saved");
        }
    }

    /// <summary>A folder where it can't be made, or a file of somebody else's: both refuse, whoever asks.</summary>
    [Fact]
    public void Without_a_lock_everything_is_still_read_and_saved()
    {
        Settings.Open(folder.Path);
        Settings.Set("emeralds", 15);
        Settings.Close();
        File.Delete(Path.Combine(folder.Path, "settings.lock"));
        Directory.CreateDirectory(Path.Combine(folder.Path, "settings.lock"));

        Settings.Open(folder.Path);
        Assert.Equal(15, Settings.GetInt("emeralds"));
        Settings.Set("emeralds", 16);

        Settings.Open(folder.Path);
        Assert.Equal(16, Settings.GetInt("emeralds"));
    }

    /// <summary>A virus scanner may hold the file. The older copy doesn't know the last purchase.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_file_that_cant_be_read_is_waited_for_and_never_overwritten(bool isHeldForEver)
    {
        if (!OperatingSystem.IsLinux())
            return;
        var (file, held) = (Path.Combine(folder.Path, "settings.txt"), Path.Combine(folder.Path, "held"));
        foreach (var emeralds in new[] { 15, 10 })
        {
            Settings.Open(folder.Path);
            Settings.Set("emeralds", emeralds);
            Settings.Close();
        }
        File.Move(file, held);
        // Reading this one fails for everybody, also for root.
        File.CreateSymbolicLink(file, "/proc/self/mem");

        var opening = Task.Run(() => Settings.Open(folder.Path));
        if (!isHeldForEver)
        {
            await Task.Delay(200);
            File.Move(held, file, true);
        }
        await opening;
        Assert.Equal(isHeldForEver ? 0 : 10, Settings.GetInt("emeralds"));
        Settings.Set("emeralds", 16);
        Settings.Close();

        Assert.Equal(isHeldForEver, new FileInfo(file).LinkTarget is not null);
    }

    /// <summary>Nobody would try again after the last write of a game.</summary>
    [Fact]
    public async Task A_file_that_cant_be_replaced_for_a_moment_is_waited_for()
    {
        foreach (var emeralds in new[] { 15, 10 })
        {
            Settings.Open(folder.Path);
            Settings.Set("emeralds", emeralds);
        }
        var obstacle = Directory.CreateDirectory(Path.Combine(folder.Path, "settings.backup.txt"));

        var closing = Task.Run(Settings.Close);
        await Task.Delay(200);
        obstacle.Delete();
        await closing;

        Settings.Open(folder.Path);
        Assert.Equal(10, Settings.GetInt("emeralds"));
    }

    /// <summary>Each buys something, and both are paid for.</summary>
    [Fact]
    public void Two_games_on_one_folder_keep_what_either_has_done()
    {
        Settings.Open(folder.Path);
        Settings.Set(Player.GemsKey, 20f);
        Settings.Set("theme", 1);
        Settings.Set("draft", 1);
        Settings.Open(folder.Path);
        var other = new SettingsFile(folder.Path);
        var there = other.Read()!;

        (there[Player.GemsKey], there["theme"], there["skin7"]) = (15f, 2, 1);
        there.Remove("draft");
        Assert.True(other.Write(there).IsDone);
        Settings.Set(Player.GemsKey, 13f);
        Settings.Set("skin9", 1);
        Settings.Flush();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Settings.Flush();
            return Settings.Has("skin7");
        }, 5000));
        Settings.Set(Player.GemsKey, Settings.GetFloat(Player.GemsKey) - 1);

        Settings.Open(folder.Path);
        Assert.Equal((7f, 2, 1, 1, false), (Settings.GetFloat(Player.GemsKey), Settings.GetInt("theme"), Settings.GetInt("skin7"), Settings.GetInt("skin9"), Settings.Has("draft")));
    }

    [Fact]
    public void A_folder_that_was_deleted_is_made_again()
    {
        Settings.Open(folder.Path);
        Directory.Delete(folder.Path, recursive: true);
        Settings.Set("emeralds", 15);

        Settings.Open(folder.Path);
        Assert.Equal(15, Settings.GetInt("emeralds"));
    }

    /// <summary>Time after time. A machine with too much to do may keep a game from writing, but hardly in every try.</summary>
    [Theory]
    [InlineData("scenes", 20, 100)]
    [InlineData("frames", 2, 1500)]
    public void A_killed_game_loses_a_second_at_most(string way, int kills, int longestLife)
    {
        for (var kill = 1; kill <= kills; kill++)
        {
            var lost = int.MaxValue;
            for (var tries = 0; lost > 1000 && tries < 5; tries++)
                lost = LostByKilling(way, longestLife * kill / kills);
            Assert.InRange(lost, 0, 1000);
        }
    }

    /// <summary>Two games at once on one folder, both killed in the middle of their work: how old is what they have stored, in milliseconds.</summary>
    int LostByKilling(string way, int life)
    {
        var games = new[] { StartWriter(way), StartWriter(way) };
        foreach (var game in games)
            Assert.Equal("ready", game.StandardOutput.ReadLine());
        Thread.Sleep(life);
        foreach (var game in games)
            game.Kill();
        var killed = Environment.TickCount;
        foreach (var game in games)
        {
            game.WaitForExit();
            game.Dispose();
        }

        Settings.Open(folder.Path);
        var stored = Assert.Single(Enumerable.Range(0, SettingsWriter.Keys).Select(i => Settings.GetInt($"key{i}")).Distinct());
        Assert.Empty(Directory.GetFiles(folder.Path, "*damaged*"));
        Settings.Close();
        return killed - stored;
    }

    Process StartWriter(string way)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(SettingsWriter).Assembly.Location, folder.Path, way]) { RedirectStandardOutput = true };
        return Process.Start(start)!;
    }

    /// <summary>The hub's first start writes some 1,500 keys in one handler.</summary>
    [Fact]
    public void Many_changes_are_not_felt_in_a_frame()
    {
        Settings.Open(folder.Path);
        var keys = Enumerable.Range(0, 5000).Select(i => $"key{i}").ToArray();
        foreach (var key in keys)
            Settings.Set(key, 0);

        var best = TimeSpan.MaxValue;
        for (var frame = 1; frame <= 20; frame++)
        {
            Thread.Sleep(10);
            var start = Stopwatch.GetTimestamp();
            foreach (var key in keys.AsSpan(0, 1500))
                Settings.Set(key, frame);
            Settings.Flush();
            var taken = Stopwatch.GetElapsedTime(start);
            best = taken < best ? taken : best;
        }
        Assert.InRange(best.TotalMilliseconds, 0, 1);
    }
}
