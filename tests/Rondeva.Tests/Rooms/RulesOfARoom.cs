using Rondeva.Engine;
using Rondeva.Online;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

public sealed class RulesOfARoom : IDisposable
{
    readonly TempFolder folder = new();
    readonly Friends friends = new(2);

    public RulesOfARoom() => Game.Begin(folder.Path, "MainMenu");

    public void Dispose()
    {
        folder.Dispose();
        friends.Dispose();
    }

    Setup Arrives(Table rules)
    {
        friends[0].Client.SetRoom(rules);
        friends.Until(() => rules.Keys.All(friends[1].Client.Properties.ContainsKey));
        return RoomRules.Race(friends[1].Client);
    }

    [Fact]
    public void A_theme_that_the_host_has_mixed_reaches_the_guests()
    {
        Player.currenttheme.Value = 102;
        Settings.Set("custom2BGcolorGreen", 0.25f);
        Settings.Set("custom2ObscolorRed", 1f);

        var theme = Arrives(RoomRules.Mine()).Theme;

        Assert.Equal(new Theme(Colour.Of(0, 0.25f, 0), Colour.Of(1, 0, 0)), theme);
    }

    [Fact]
    public void The_countdown_is_seen_whoever_has_switched_it_off()
    {
        Player.isCountdown.IsOn = false;
        Assert.True(Arrives(new() { ["isCountdown"] = 1 }).HasCountdown);
    }

    [Fact]
    public void Rules_that_make_no_sense_still_give_a_race()
    {
        friends[1].Client.SetOwn(new() { ["skinNumber"] = "none" });
        friends[0].Client.SetOwn(new() { ["skinNumber"] = 99999, ["eyeNumber"] = -5, ["trailColor"] = "red" });
        friends.Until(() => friends[1].Client.Find(1)!.Properties.Count == 3);

        var setup = Arrives(new() { ["battlePoints"] = -1, ["countdownTime"] = "soon", ["levelsAmount"] = int.MaxValue, ["level1_1"] = 12345, ["roomColorTheme"] = int.MinValue });

        Assert.Equal((1, 1), (setup.Rule, setup.Levels.Single().Single()));
        Assert.Equal([Looks.Plain, Looks.Plain], setup.Field.Select(racer => racer.Skin));
    }
}
