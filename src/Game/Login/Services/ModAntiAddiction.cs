namespace GameClient;

using System.Text.Json;
using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Login;

public enum UserType { Adult, Visitor, Minor }

/// <summary>
/// The health rules: a visitor may play for an hour in a fortnight, a minor for an hour and a half a day between 8 and
/// 22 o'clock. Counts the seconds of the account that plays, keeps the count on the device and ends the session at the limit.
/// </summary>
public class ModAntiAddiction : ClientModule
{
    private const int DayStart = 8 * 3600, DayEnd = 22 * 3600, Fortnight = 14 * ModSystem.OneDayTimeSeconds;
    private const int Hour = 3600, HourAndHalf = 5400, AdultAge = 18, SaveInterval = 29;
    private const string LoginTimeKey = "LoginTime", PlayedTimeKey = "PlayedTime", Understood = "知道了";

    public string Tip_Minor_AllowableTime = "根据健康系统限制，由于您是未成年玩家，每天22:00~次日8:00无法登陆游戏，请注意休息。";
    public string Tip_Minor_1h = "根据健康系统限制，由于您是未成年玩家，每日仅能游戏1.5小时。您今天已经进行游戏1小时，请注意休息。";
    public string Tip_Minor_1_5h = "根据健康系统限制，由于您是未成年玩家，每日仅能游戏1.5小时。您今天已经进行游戏1.5小时，不能继续游戏，请注意休息。";
    public string Tip_Visitor_Login = "根据健康系统限制，由于您处于游客模式，仅能游戏1小时，请及时绑定账号并实名注册。";
    public string Tip_Visitor_1h = "根据健康系统限制，由于您处于游客模式，仅能游戏1小时，您已经进行游戏1小时，不能继续游戏，请及时绑定账号并实名注册。";

    /// <summary>Seconds of real time between two counts.</summary>
    public float checkTime = 1;

    [State] private UserType userType;
    [State] private int playedTime, lastTime;
    [State] private long loginTime;
    [State] private bool inited;

    /// <summary>The account whose time is counted. No rule may concern the next one.</summary>
    [State] private long countedUser;
    [State] private double lastUpdateTimer;

    /// <summary>Seconds by which this module's clock is ahead of the server's.</summary>
    [State] public int Offset { get; set; }

    private long Now => Client.System.NowTimeStamp + Offset;
    private long Today => DateTimeExt.GetDayStart(Now);

    /// <summary>The account that is logged in is a visitor's, and his hour is running.</summary>
    public bool IsVisitorCounted => IsCounted && userType == UserType.Visitor;

    private bool IsCounted => inited && userType != UserType.Adult && countedUser == Client.Login.Info.UserID && Unlock();

    /// <summary>The limits hold for the account that is logged in.</summary>
    public bool Unlock() => Client.Login.Info.AntiAddict;

    public long AllowableStartTime => Today + DayStart;
    public long AllowableEndTime => Today + DayEnd;
    public bool InAllowAbleTime => AllowableStartTime < Now && Now < AllowableEndTime;

    /// <summary>Seconds played in the current window; writing it keeps the file no more than half a minute behind.</summary>
    public int PlayedTime
    {
        get => playedTime;
        set
        {
            playedTime = value;
            if (value - lastTime <= SaveInterval && value is not (1 or Hour or HourAndHalf)) return;
            Save();
            lastTime = value;
        }
    }

    private static string FileName => Client.Login.Info.UserID.ToString();

    protected override void OnStarted() => this.ListenAcrossLogouts(OnAccountKnown, EventEnum.Login_Visitor, EventEnum.BindCard);

    private void OnAccountKnown(EventEnum type, object?[] args)
    {
        if (Unlock()) SetUserType();
    }

    public void SetUserType()
    {
        var login = Client.Login.Info;
        var isVisitor = login is { IsVisitor: true, IsBindCard: false };
        userType = isVisitor ? UserType.Visitor : login.UserAge >= AdultAge ? UserType.Adult : UserType.Minor;
        if (userType == UserType.Adult) return;
        // What was kept for the account before says nothing about this one's file.
        lastTime = 0;
        if (!Cache.IsFileExist(FileName)) StartWindow();
        else
        {
            if (!Cache.Read(FileName, out var content)) return;
            if (string.IsNullOrEmpty(content)) StartWindow();
            else if (!TryRestore(content)) return;
        }
        inited = true;
        countedUser = login.UserID;
    }

    private bool TryRestore(string content)
    {
        try
        {
            var json = JObject.Parse(content) ?? throw new JsonException("The play-time file holds no JSON object.");
            loginTime = json[LoginTimeKey].OptLong(Now);
            playedTime = json[PlayedTimeKey].OptInt();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
        if (Today >= loginTime + (userType == UserType.Visitor ? Fortnight : 0)) StartWindow();
        return true;
    }

    private void StartWindow()
    {
        loginTime = Now;
        PlayedTime = 0;
    }

    public void Save()
    {
        if (Client.Login.Info.UserID == 0) return;
        Cache.Save(FileName, new JObject { [LoginTimeKey] = loginTime, [PlayedTimeKey] = playedTime }.ToString());
    }

    /// <summary>Tells a visitor of his hour on his way in. Nothing happens when it is over.</summary>
    public void VisitorLogin(Action? onDone)
    {
        if (PlayedTime < Hour) NoticeTip.Show(new NoticeTipData { Content = Tip_Visitor_Login, ButtonCount = 1, OkAction = onDone });
    }

    public void ShowTip(string content, Action? onDone) => NoticeTip.Show(new(content, 1, Understood, onDone));

    protected override void OnFrame()
    {
        if (!IsCounted || Clock.RealTime - lastUpdateTimer <= checkTime) return;
        lastUpdateTimer = Clock.RealTime;
        Check();
    }

    /// <summary>One more second. A limit is told at every count until the session ends.</summary>
    public void Check()
    {
        PlayedTime++;
        if (userType == UserType.Minor)
        {
            if (!InAllowAbleTime) ShowTip(Tip_Minor_AllowableTime, LogOut);
            else if (PlayedTime == Hour) ShowTip(Tip_Minor_1h, null);
            else if (PlayedTime >= HourAndHalf) ShowTip(Tip_Minor_1_5h, LogOut);
        }
        // On a television the way to bind the account is a code to be scanned, which must stay in sight for that.
        else if (PlayedTime >= Hour && UI.Dialog.CurrentDialog != UIType.Dialog_QRCode)
            NoticeTip.Show(new(Tip_Visitor_1h, 2, "立即绑定", Understood, Client.Login.OpenUserCenter, LogOut));
    }

    public void LogOut()
    {
        inited = false;
        LoginManager.Ins.ChangeUser();
    }
}
