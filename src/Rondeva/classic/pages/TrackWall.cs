using Rondeva.Engine;

namespace Rondeva.Classic.Pages;

/// <summary>The tracks of the levels, from 1, as many on a page as it has room for.</summary>
static class TrackWall
{
    static int OnPage(Scene scene) => scene.IsBroad && !scene.HasTwoPages ? 40 : 20;

    public static int PageOf(int track, Scene scene) => (track - 1) / OnPage(scene) + 1;

    public static int FirstOn(int page, Scene scene) => (page - 1) * OnPage(scene) + 1;

    public static Area Cell(int track, Scene scene, Area room, float gap) =>
        room.Cells(OnPage(scene), scene.IsBroad ? 10 : 5, gap).ElementAt((track - 1) % OnPage(scene));
}
