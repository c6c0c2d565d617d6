namespace Rondeva.Rooms;

static class Turns
{
    /// <summary>Nobody has a second turn before all others had one: a crowd takes up nobody else's.</summary>
    public static IEnumerable<T> InTurn<T, TWho>(this IEnumerable<T> all, Func<T, TWho> whose) =>
        all.GroupBy(whose).SelectMany(group => group.Index()).OrderBy(one => one.Index).Select(one => one.Item);
}
