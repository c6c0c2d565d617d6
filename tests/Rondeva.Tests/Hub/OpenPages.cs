using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Tests.Hub;

/// <summary>In a wide window, pages lie open like a book.</summary>
public sealed class OpenPages : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose()
    {
        Scenes.Window = default;
        folder.Dispose();
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2560, 1080)]
    [InlineData(1400, 1000)]
    public void Every_button_can_be_seen_and_is_pressed_where_it_is_seen(int width, int height)
    {
        Scenes.Window = new(width, height);
        Game.Begin(folder.Path, "MainMenu");
        Settings.Set("finishedTutorial", 1);
        Scenes.Load("MainMenu");
        Game.Frame(0.05f);
        var (menu, scene) = (Scenes.Current.Find<MainMenu>()!, Scenes.Current);
        var (book, room) = ((Book)scene.Find("NewUI")!, new Vector2(scene.CanvasSize.X / 2 + scene.Beside, scene.CanvasSize.Y / 2));
        var opened = 0;

        foreach (var mode in Mode.All)
            foreach (var page in new[] { Page.Home, Page.Information, Page.Mode, Page.Properties, Page.Marbles, Page.Tracks, Page.Segments, Page.Theme, Page.ColorPicker })
            {
                menu.Choose(mode);
                menu.Page = page;
                Game.Frame(0.05f);
                Game.Frame(0.05f);
                book.Arrange();
                opened += book.IsOpen ? 1 : 0;
                foreach (var button in Buttons(book).Where(_ => book.IsOpen))
                {
                    Control whole = button;
                    while (whole.Parent is Control above and not (Group or Book))
                        whole = above;
                    var (shift, scale) = book.PlaceOf(whole.Position);
                    var seen = shift + button.Position * scale;
                    var reach = Vector2.Abs(seen) + button.Size / 2 * scale;
                    Assert.True(reach.X <= room.X && reach.Y <= room.Y, $"{button.Name} on {page} of {mode.Title} is at {seen}");
                    Assert.True(Vector2.Distance(button.Position, book.Under(seen)) < 0.1f, $"{button.Name} on {page} of {mode.Title} can't be pressed");
                }
            }
        Assert.True(opened > 30);
    }

    static IEnumerable<Button> Buttons(Node node) => !node.Visible ? []
        : node.Children.SelectMany(Buttons).Concat(node is Button { Enabled: true } button ? [button] : []);
}
