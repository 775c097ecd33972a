/*
 * Presents a guild member or an applicant in the same row layout. ShowPerson does the shared part
 * for both Show overloads: it stores the person and sets ApplicationControls and OwnMark. Those
 * two objects then serve as the row's state, read by the member overload for the online mark and
 * by the click handler to choose a panel, so a Show call has to come before any click.
 */
namespace Eightfold;

/// <summary>Row for a member of the player's guild, or for an applicant.</summary>
public sealed class GuildMemberRow : SceneComponent
{
    private GuildMember _person = null!;

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>Marks the local player.</summary>
    [FromTemplate] private SceneObject OwnMark { get; set; } = null!;

    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private SceneObject OnlineMark { get; set; } = null!;
    [FromTemplate] private Text PersonName { get; set; } = null!;
    [FromTemplate] private SceneObject LeaderMark { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;

    /// <summary>Whether the member is online, or the time of the last login.</summary>
    [FromTemplate] private Text LastSeen { get; set; } = null!;

    /// <summary>Buttons for an application.</summary>
    [FromTemplate] private SceneObject ApplicationControls { get; set; } = null!;

    [FromTemplate] private Button AcceptButton { get; set; } = null!;
    [FromTemplate] private Button RefuseButton { get; set; } = null!;

    public void Show(GuildMember member, bool isLeader)
    {
        // Sets OwnMark, which the online state below depends on, so it can't be moved down.
        var friend = ShowPerson(member, isApplicant: false);
        // The member list may be old, but the local player is certainly online.
        (LeaderMark.ActiveSelf, OnlineMark.ActiveSelf) = (isLeader, OwnMark.ActiveSelf || friend.IsOnline());
        (LastSeen.Content, LastSeen.Color) = OnlineMark.ActiveSelf ? ("online".Localize(), Color.Hex("#7BE495"))
            : (friend.FormatLastActivity(), TextColors.Secondary);
    }

    public void Show(GuildApplication application)
    {
        // The returned PlayerFriend is ignored, because an applicant's row shows neither an online
        // state nor a last login.
        ShowPerson(application.AsMember, isApplicant: true);
        (LeaderMark.ActiveSelf, OnlineMark.ActiveSelf, LastSeen.Content) = (false, false, "");
        // Relies on ShowPerson having reset the level text, or each call would add another time.
        // The difference is kept at zero or above, so an application stamped 3 units ahead of the
        // local clock counts as 0.
        Level.Content += $"   {TimeHelper.ToTimeAgoString(Math.Max(0, GameManager.GetCurrentTime() - application.ApplyTime))}";
    }

    protected override void OnCreated()
    {
        Button.Clicked.Add(_ =>
        {
            // The name passed on is already escaped, because it is taken from the label and not
            // from the person.
            if (ApplicationControls.ActiveSelf) ModuleUIPreviewUserInfo.Open(_person.Heroes, PersonName.Content, _person.PlayerId);
            else if (!OwnMark.ActiveSelf) MainMenuCanvas.Open<ModuleUIGuildViewDetail>(PanelType.GuildMemberActions)?.InitData(_person);
        });
        // The decision is sent without a callback, so the row doesn't change itself here and stays
        // until its owner draws the list again.
        AcceptButton.Clicked.Add(_ => GuildHandler.DecideApplication(_person.PlayerId, isAccepted: true));
        RefuseButton.Clicked.Add(_ => GuildHandler.DecideApplication(_person.PlayerId, isAccepted: false));
    }

    /// <summary>
    /// Works for applicants too, since the caller converts an application to a GuildMember first.
    /// </summary>
    private PlayerFriend ShowPerson(GuildMember person, bool isApplicant)
    {
        _person = person;
        Avatar.Sprite = IconHelper.GetAvatar(person.AvatarId);
        (PersonName.Content, Level.Content, Power.Content) =
            (RichText.Escape(person.PlayerName), $"{"lv".Localize()} {person.PlayerLevel}", person.GetCombatPower().Format());
        (ApplicationControls.ActiveSelf, OwnMark.ActiveSelf) = (isApplicant, person.PlayerId == NetworkController.ConnectionHandler?.PlayerId);
        // Uses the mark set just above. It is off for everyone while there is no connection, as a
        // missing id equals no player's id.
        PersonName.Color = OwnMark.ActiveSelf ? TextColors.Gold : TextColors.Primary;
        return person.AsFriend;
    }
}
