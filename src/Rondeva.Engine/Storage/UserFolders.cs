using static System.Environment;

namespace Rondeva.Engine;

/// <summary>The player's own folders on this machine.</summary>
public static class UserFolders
{
    /// <summary>Settings and everything that the player makes. A tool or a second player can be sent elsewhere.</summary>
    public static string Data { get; set; } =
        Path.Combine(GetFolderPath(SpecialFolder.LocalApplicationData, SpecialFolderOption.DoNotVerify), "rondeva");

    /// <summary>Where the player keeps pictures; the home folder where there is no such place.</summary>
    public static string Pictures { get; set; } =
        GetFolderPath(SpecialFolder.MyPictures) is { Length: > 0 } pictures ? pictures : GetFolderPath(SpecialFolder.UserProfile, SpecialFolderOption.DoNotVerify);
}
