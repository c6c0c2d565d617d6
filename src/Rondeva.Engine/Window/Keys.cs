namespace Rondeva.Engine;

/// <summary>The keyboard: letters go to the field that is being typed into, arrows are swipes.</summary>
public static class Keys
{
    static readonly Queue<string> typed = new();
    static string arrows = "";

    public const string Back = "\b";
    public const string Enter = "\n";
    public const string Escape = "\x1b";

    /// <summary>Letters, or one of the keys above.</summary>
    public static void Type(string letters) => typed.Enqueue(letters);

    /// <summary>Arrow keys that were pressed together, as a direction.</summary>
    public static void Arrows(string direction) => arrows = direction;

    internal static void Frame(Scene scene)
    {
        while (typed.TryDequeue(out var letters))
        {
            // Nobody wants to press the only field of a page first.
            if (scene.Controls.Typed is null && letters is not (Back or Escape))
                scene.Controls.Type(scene.Controls.OnlyField);
            if (scene.Controls.Typed is not { } field)
            {
                if (letters == Escape)
                    scene.Controls.GoBack();
            }
            else if (letters == Back)
                field.Erase();
            else if (letters is Enter or Escape)
            {
                scene.Controls.Type(null);
                if (letters == Enter)
                    field.Enter();
            }
            else
                field.Type(letters);
        }
        if (arrows != "" && scene.Controls.Typed is null)
            Pointer.Swipe(scene, arrows);
        arrows = "";
    }
}
