using System.Globalization;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>What the lobby shows.</summary>
public enum Lobby
{
    Title,
    Loading,
    CreateRoom,
    FindRoom,
    Room,
    Error,
}

/// <summary>The lobby: leads a player into a room, and the room into its race.</summary>
public sealed class Launcher(MainMenu menu) : Component
{
    /// <summary>Seconds that the start waits for the looks of whoever has just come in.</summary>
    const double DressingTime = 1;
    const double Pause = 0.2;

    Table sentRules = [];
    Table sentLooks = [];
    bool isStartClicked;
    bool isStarted;
    double clickedAt;
    double toldAt;
    double dressedAt;

    /// <summary>As it was when the player came in. A host who changes that would send players into another wardrobe, where they'd buy the same once more.</summary>
    bool isClassicRoom;

    /// <summary>What the player has last opened. Whoever leads the room meanwhile can make another kind of it.</summary>
    static (string Room, bool IsClassic) opened = ("", false);

    /// <summary>Where a message leads on to: the panel on which the player can try again.</summary>
    Lobby after;

    public Lobby Panel { get; private set; }

    public string ErrorText { get; private set; } = "";

    /// <summary>The player whose row the host has pressed, to send out.</summary>
    public int Marked { get; private set; }

    internal RoomClient? Client => Connection.Client;

    public bool IsMaster => Client?.IsMaster == true;

    public bool CanStart => IsMaster && !isStartClicked;

    /// <summary>The name under which others see the player.</summary>
    public static string Username
    {
        get => Settings.GetText("username");
        set => Settings.Set("username", value);
    }

    /// <summary>Rooms that the player opens race on the classic levels.</summary>
    public static bool IsClassic { get; set; }

    /// <summary>The player's own marble of the classic game.</summary>
    public static Func<Slot> ClassicMarble { get; set; } = () => Mode.Online.Own!;

    /// <summary>The marble that the player brings: into a classic room, the one of the classic game.</summary>
    public Slot Own => (Client?.Stage == Stage.Room ? isClassicRoom : IsClassic) ? ClassicMarble() : Mode.Online.Own!;

    /// <summary>Of the last room that the player has opened, to meet there again.</summary>
    public static string RoomName
    {
        get => Settings.GetText("lastRoomName");
        set => Settings.Set("lastRoomName", value);
    }

    public override void Started()
    {
        menu.Left += GoMenu;
        menu.Framed += Tell;
        if (Username == "")
            Username = "Player " + Chance.Int(0, 10000).ToString("0000", CultureInfo.InvariantCulture);
        if (Connection.Trouble is not { } trouble)
        {
            IsClassic = false;
            return;
        }
        // Where friends meet for the next race. Who is back sooner than expected should know why.
        menu.Enter(OnlineScene.Annex);
        if (trouble != "")
            Fail(trouble);
        Connection.Trouble = null;
    }

    public override void Frame()
    {
        // The pages are hidden a moment after the player has left them.
        if (menu.Annex == OnlineScene.Annex && Client is null)
            GoStart();
    }

    /// <summary>Whatever the player changes on other pages, the room learns: not each step of a slider, but soon. The race may begin meanwhile.</summary>
    void Tell()
    {
        if (Client?.Stage != Stage.Room)
            return;
        // A marble at once: somebody else may start the race.
        if (Clock.RealNow - dressedAt > Pause && Changes(RoomRules.Mine(Own), ref sentLooks).Count > 0)
        {
            dressedAt = Clock.RealNow;
            Client.SetOwn(sentLooks);
        }
        if (Clock.RealNow - toldAt < Pause)
            return;
        toldAt = Clock.RealNow;
        if (IsMaster && Changes(RoomRules.Mine(), ref sentRules) is { Count: > 0 } changes)
            Client.SetRoom(changes);
        var areDressed = Client.Players.All(player => player.Properties.Int("skinNumber") is not null);
        if (isStartClicked && !isStarted && (areDressed || Clock.RealNow - clickedAt > DressingTime))
        {
            isStarted = true;
            Client.Load();
        }
    }

    /// <summary>What the room doesn't know yet.</summary>
    static Table Changes(Table now, ref Table sent)
    {
        var changes = new Table();
        foreach (var (name, value) in now)
            if (!value.Equals(sent.GetValueOrDefault(name)))
                changes[name] = value;
        sent = now;
        return changes;
    }

    void GoStart()
    {
        Opponents.DressForFriends();
        Connection.Open().Heard += Hear;
    }

    /// <summary>The player is done with the address.</summary>
    public void LookElsewhere()
    {
        if (Client?.Address != Settings.GetText(Connection.AddressKey))
            Connection.Close();
    }

    /// <summary>Whoever goes elsewhere keeps no friends waiting.</summary>
    void GoMenu(Annex left)
    {
        if (left != OnlineScene.Annex)
            return;
        IsClassic = false;
        Connection.Close();
        Panel = after = Lobby.Title;
    }

    public void GoMain() => Panel = Lobby.Title;

    public void GoLeaveRoom() => Panel = after;

    public void GoCreateRoom() => GoWithName(Lobby.CreateRoom);

    public void GoFindRoom() => GoWithName(Lobby.FindRoom);

    void GoWithName(Lobby panel)
    {
        after = Lobby.Title;
        if (Username.Trim() == "")
        {
            Fail("Please input your nickname");
            return;
        }
        Panel = after = panel;
    }

    void Fail(string text) => (ErrorText, Panel) = (text, Lobby.Error);

    public void CreateRoom()
    {
        if (RoomName.Trim() == "")
            return;
        sentRules = RoomRules.Mine();
        var rules = RoomRules.Mine();
        // Stays so, whoever is the host later.
        rules["isClassic"] = IsClassic ? 1 : 0;
        opened = (RoomName.Trim(), IsClassic);
        Enter()?.Create(RoomName, rules);
    }

    public void JoinRoom(Listed room) => Enter()?.Join(room);

    RoomClient? Enter()
    {
        if (Client is null)
            return null;
        Panel = Lobby.Loading;
        Client.Name = Username;
        return Client;
    }

    public void LeaveRoom() => Client?.Leave();

    /// <summary>Only the host's button does something, and only once.</summary>
    public void StartRaceClick()
    {
        if (CanStart)
            (isStartClicked, clickedAt) = (true, Clock.RealNow);
    }

    /// <summary>The own marble goes to the wardrobe. The host can send others out: a first press asks.</summary>
    public void PlayerClick(int player)
    {
        if (player == Client?.Own)
            menu.MarbleID(Own);
        else if (IsMaster)
            Marked = Marked == player ? 0 : player;
    }

    public void KickPlayer()
    {
        Client?.SendOut(Marked);
        Marked = 0;
    }

    public void PropertiesClick() => Change(menu.PropertiesClick);

    public void TracksClick() => Change(menu.TracksClick);

    public void ThemeClick() => Change(menu.ThemeClick);

    void Change(Action open)
    {
        menu.Lend(Mode.Online);
        open();
    }

    void Hear(Message news)
    {
        if (!this.Exists())
            return;
        switch (news.What)
        {
            case What.Entered:
                (isStartClicked, isStarted, sentLooks, Marked) = (false, false, [], 0);
                isClassicRoom = RoomRules.IsClassic(Client!);
                Panel = Lobby.Room;
                // Whoever comes back alone, before the room is gone, leads it at once.
                if (IsMaster)
                    HearLeader();
                break;
            case What.Leads:
                (isStartClicked, isStarted) = (false, false);
                HearLeader();
                break;
            case What.Left:
                Settings.GiveBack();
                EndSetup();
                Panel = after = Lobby.Title;
                if (news.Text != "")
                    Fail(news.Text);
                break;
            case What.Refused:
                Fail(after == Lobby.CreateRoom ? $"Room Creation Failed:\n{news.Text}" : news.Text);
                break;
            // Whoever has only begun a new theme keeps the one from before.
            case What.Load:
                menu.Themes.Leave();
                break;
        }
    }

    /// <summary>Whoever leads for the host keeps what the room has agreed on, until changing it. Who has opened it has told it the own rules.</summary>
    void HearLeader()
    {
        if (!IsMaster)
        {
            after = Lobby.Title;
            EndSetup();
        }
        if (!IsMaster || after == Lobby.CreateRoom)
            return;
        var agreed = Client!.Properties;
        // Hosts who come back bring their own rules along. Changes to a friend's would end up among them, and a friend's theme hides one of the host's.
        if (Client.IsHost)
        {
            Settings.GiveBack();
            EndSetup();
            // All of them: a full room forgets the oldest, and may have forgotten some that seem to be the same.
            sentRules = [];
            if (opened.Room.Equals(Client.RoomName, StringComparison.OrdinalIgnoreCase))
                isClassicRoom = opened.IsClassic;
            Client.SetRoom(new() { ["isClassic"] = isClassicRoom ? 1 : 0 });
            return;
        }
        Settings.Borrow(() => RoomRules.Take(agreed));
        sentRules = RoomRules.Mine();
    }

    /// <summary>Nobody goes on setting up a room that somebody else leads, or that is gone: that would change the own rules, tracks and themes.</summary>
    void EndSetup()
    {
        if (menu.Annex != OnlineScene.Annex || menu.Page is Page.Skins or Page.Annex)
            return;
        menu.Themes.Leave();
        menu.Page = Page.Annex;
        // What is still asked, held or typed there was meant for the room.
        menu.Removal.Keep();
        Scene.LetGo();
    }
}
