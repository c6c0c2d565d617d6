namespace Rondeva.Engine;

/// <summary>On Windows, a virus scanner holds files for a moment, new ones most of all. Nobody can read or replace them until it is done.</summary>
public static class Patience
{
    /// <summary>Tries for a second.</summary>
    public static T Try<T>(Func<T> step)
    {
        for (var tries = 0; ; tries++)
            try
            {
                return step();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && tries < 50)
            {
                Thread.Sleep(20);
            }
    }

    public static void Try(Action step) => Try(() =>
    {
        step();
        return true;
    });
}
