using Rondeva.Engine;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>The way to other players. It stays open from the lobby into the race.</summary>
static class Connection
{
    /// <summary>Where the players meet: "host" or "host:port". Left empty, they find each other in the home network.</summary>
    public const string AddressKey = "roomsAddress";

    /// <summary>For whoever would otherwise wonder why all others stand still.</summary>
    public const string Silent = "No word from the others. Waiting for the line ...";

    /// <summary>None while the player is alone.</summary>
    public static RoomClient? Client { get; private set; }

    /// <summary>For the lobby, when a player comes back from a race: why it ended too early, or nothing. None for whoever comes from elsewhere.</summary>
    public static string? Trouble { get; set; }

    public static RoomClient Open()
    {
        Close();
        Client = new(Settings.GetText(AddressKey), Service.Start) { Failed = fault => Log.Write($"{fault}") };
        Client.Heard += Follow;
        Game.Listening = Client.Poll;
        Window.RunsMinimised = true;
        return Client;
    }

    /// <summary>The host has started the race: everybody goes there, whatever page is open.</summary>
    static void Follow(Message news)
    {
        if (news.What == What.Load)
            Scenes.Load(Mode.Online.Scene);
    }

    public static void Close()
    {
        Game.Listening = null;
        Window.RunsMinimised = false;
        Settings.GiveBack();
        Client?.Dispose();
        Client = null;
    }
}
