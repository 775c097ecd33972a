namespace Eightfold;

/// <summary>A member of the player's guild, or somebody who wants to be one.</summary>
public sealed class GuildHomeElement : SceneComponent
{
    private PlayerFriend _person = null!;
    private GuildMember? _member;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject Own { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private SceneObject Online { get; set; } = null!;
    [FromTemplate] private Text PersonName { get; set; } = null!;
    [FromTemplate] private SceneObject Crown { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private SceneObject Strength { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private Text Seen { get; set; } = null!;
    [FromTemplate] private SceneObject Asking { get; set; } = null!;
    [FromTemplate] private Button Accept { get; set; } = null!;
    [FromTemplate] private Button Refuse { get; set; } = null!;

    public void Show(GuildMember member, bool isMaster)
    {
        _member = member;
        Show(member.AsFriend);
        Crown.ActiveSelf = isMaster;
        Strength.ActiveSelf = true;
        Power.Content = member.CombatPower.InFull();
        Asking.ActiveSelf = false;
        Own.ActiveSelf = member.PlayerId == NetworkController.ConnectionHandler?.PlayerId;
        PersonName.Color = Own.ActiveSelf ? Ink.Gold : Ink.Bright;
    }

    public void Show(GuildVerifyApplication application)
    {
        _member = null;
        Show(application.AsFriend);
        (Crown.ActiveSelf, Strength.ActiveSelf, Asking.ActiveSelf, Own.ActiveSelf) = (false, false, true, false);
        Seen.Content = "";
        PersonName.Color = Ink.Bright;
    }

    protected override void OnCreated()
    {
        Button.Clicked.Add(_ =>
        {
            if (_member is { } member && !Own.ActiveSelf) MainMenuCanvas.Open<ModuleUIGuildViewDetail>(MainMenuPanelType.GuildViewDetail)?.InitData(member);
        });
        Accept.Clicked.Add(_ => GuildHandler.Decide(_person.FriendId, isAccepted: true));
        Refuse.Clicked.Add(_ => GuildHandler.Decide(_person.FriendId, isAccepted: false));
    }

    private void Show(PlayerFriend person)
    {
        _person = person;
        Avatar.Sprite = IconHelper.GetAccountIconSprite(person.Avatar);
        (PersonName.Content, Level.Content) = (RichText.Escape(person.FriendName), $"{"lv".Localize()} {person.Level}");
        var isOnline = _member is not null && person.IsOnline();
        Online.ActiveSelf = isOnline;
        (Seen.Content, Seen.Color) = isOnline ? ("online".Localize(), Color.Hex("#7BE495")) : (person.GetLastTimeLoginString(), Ink.Pale);
    }
}
