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
    /// <summary>Seconds between two changes that the room is told: not each step of a slider.</summary>
    const double Pause = 0.2;

    double toldAt = double.NegativeInfinity;
    bool isStartClicked;

    /// <summary>The page that the player has chosen, where nothing else is to be seen.</summary>
    Lobby page;

    public Lobby Panel => ErrorText != "" ? Lobby.Error : Client?.Stage switch { Stage.Entering => Lobby.Loading, Stage.Room => Lobby.Room, _ => page };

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
    public Slot Own => (Client?.Stage == Stage.Room ? RoomRules.IsClassic(Client) : IsClassic) ? ClassicMarble() : Mode.Online.Own!;

    /// <summary>Of the last room that the player has opened, to meet there again.</summary>
    public static string RoomName
    {
        get => Settings.GetText("lastRoomName");
        set => Settings.Set("lastRoomName", value);
    }

    public override void Started()
    {
        menu.Left += LeaveAnnex;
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
        ErrorText = trouble;
        Connection.Trouble = null;
    }

    public override void Frame()
    {
        // The pages are hidden a moment after the player has left them.
        if (menu.Annex == OnlineScene.Annex && Client is null)
            Connect();
    }

    /// <summary>Whatever the player changes, on whatever page, the room learns at once.</summary>
    void Tell()
    {
        if (Client?.Stage != Stage.Room || Clock.RealNow - toldAt < Pause)
            return;
        if (Client.SetOwn(RoomRules.Worn(Own)) | (IsMaster && Client.SetRoom(RoomRules.Mine())))
            toldAt = Clock.RealNow;
    }

    void Connect()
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
    void LeaveAnnex(Annex left)
    {
        if (left != OnlineScene.Annex)
            return;
        IsClassic = false;
        Connection.Close();
        (page, ErrorText) = (Lobby.Title, "");
    }

    public void GoMain() => page = Lobby.Title;

    /// <summary>The player has read a message.</summary>
    public void GoLeaveRoom() => ErrorText = "";

    public void GoCreateRoom() => GoWithName(Lobby.CreateRoom);

    public void GoFindRoom() => GoWithName(Lobby.FindRoom);

    void GoWithName(Lobby panel)
    {
        ErrorText = Username.Trim() == "" ? "Please input your nickname" : "";
        page = ErrorText == "" ? panel : Lobby.Title;
    }

    public void CreateRoom()
    {
        if (RoomName.Trim() == "")
            return;
        var rules = RoomRules.Mine();
        // Stays so, whoever leads it later.
        rules["isClassic"] = IsClassic ? 1 : 0;
        Enter()?.Create(RoomName, RoomRules.Worn(Own), rules);
    }

    public void JoinRoom(Listed room) => Enter()?.Join(room, RoomRules.Worn(Own));

    RoomClient? Enter()
    {
        Client?.Name = Username;
        return Client;
    }

    public void LeaveRoom() => Client?.Leave();

    /// <summary>Only the host's button does something, and only once.</summary>
    public void StartRaceClick()
    {
        if (!CanStart)
            return;
        isStartClicked = true;
        // What was set a moment ago counts too.
        Client!.SetRoom(RoomRules.Mine());
        Client.Load();
    }

    /// <summary>The own marble goes to the wardrobe. The host can send others out: a first press asks, and the next one elsewhere takes that back.</summary>
    public void PlayerClick(int player)
    {
        Marked = IsMaster && player != Client?.Own && player != Marked ? player : 0;
        if (player == Client?.Own)
            menu.MarbleID(Own);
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
        Marked = 0;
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
            case What.Leads:
            case What.RoomProperties when !IsMaster:
                Agree();
                break;
            case What.Left:
                (page, ErrorText) = (Lobby.Title, news.Text);
                Agree();
                break;
            case What.Refused:
                ErrorText = page == Lobby.CreateRoom && news.Text != "" ? $"Room Creation Failed:\n{news.Text}" : news.Text;
                break;
            case What.Load:
                menu.Interrupt(Page.Annex);
                break;
        }
    }

    /// <summary>
    /// Hosts set up their room with their own settings. In a friend's room the host's hide the player's, until that one leaves: also where the player
    /// leads it for the host.
    /// </summary>
    void Agree()
    {
        (isStartClicked, Marked) = (false, 0);
        // Nobody goes on setting up what somebody else leads.
        if (!IsMaster && menu.Page is not (Page.Skins or Page.Annex))
            menu.Interrupt(Page.Annex);
        if (Client is { Stage: Stage.Room, IsHost: false })
            RoomRules.Borrow(Client);
        else
            Settings.GiveBack();
    }
}
