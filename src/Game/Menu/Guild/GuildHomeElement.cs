/*
 * Draws one row for a guild member or for an applicant, depending on the Show overload. Both
 * overloads first call ShowPerson, which stores the person, fills the common fields and sets
 * Asking and Own, and then they add what differs. The click handlers from OnCreated read the
 * stored person and the same two flags, so the visible state of the row also decides what a click
 * does.
 */
namespace Eightfold;

/// <summary>Row for a member of the player's guild, or for an applicant.</summary>
public sealed class GuildHomeElement : SceneComponent
{
    private GuildMember _person = null!;

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>Marks the local player.</summary>
    [FromTemplate] private SceneObject Own { get; set; } = null!;

    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private SceneObject Online { get; set; } = null!;
    [FromTemplate] private Text PersonName { get; set; } = null!;
    [FromTemplate] private SceneObject Crown { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;

    /// <summary>Whether the member is online, or the time of the last login.</summary>
    [FromTemplate] private Text Seen { get; set; } = null!;

    /// <summary>Buttons for an application.</summary>
    [FromTemplate] private SceneObject Asking { get; set; } = null!;

    [FromTemplate] private Button Accept { get; set; } = null!;
    [FromTemplate] private Button Refuse { get; set; } = null!;

    public void Show(GuildMember member, bool isMaster)
    {
        // Must come first, because the online state below reads the Own mark that this call sets.
        var friend = ShowPerson(member, isApplicant: false);
        // The member list may be old, but the local player is certainly online.
        (Crown.ActiveSelf, Online.ActiveSelf) = (isMaster, Own.ActiveSelf || friend.IsOnline());
        (Seen.Content, Seen.Color) = Online.ActiveSelf ? ("online".Localize(), Color.Hex("#7BE495")) : (friend.GetLastTimeLoginString(), TextColors.Secondary);
    }

    public void Show(GuildApplication application)
    {
        ShowPerson(application.AsMember, isApplicant: true);
        (Crown.ActiveSelf, Online.ActiveSelf, Seen.Content) = (false, false, "");
        // Appended to the text that ShowPerson has just written anew, so repeated calls don't pile
        // up times. An apply time ahead of the clock counts as zero: 105 at time 100 gives 0, not
        // -5.
        Level.Content += $"   {TimeHelper.ToTimeSpanStringBattleLog(Math.Max(0, GameManager.GetCurrentTime() - application.ApplyTime))}";
    }

    protected override void OnCreated()
    {
        Button.Clicked.Add(_ =>
        {
            // An applicant's row opens the hero preview and a member's row opens the member's
            // details. The local player's own member row does nothing.
            if (Asking.ActiveSelf) ModuleUIPreviewUserInfo.Open(_person.Heroes, PersonName.Content, _person.PlayerId);
            else if (!Own.ActiveSelf) MainMenuCanvas.Open<ModuleUIGuildViewDetail>(MainMenuPanelType.GuildViewDetail)?.InitData(_person);
        });
        Accept.Clicked.Add(_ => GuildHandler.DecideApplication(_person.PlayerId, isAccepted: true));
        Refuse.Clicked.Add(_ => GuildHandler.DecideApplication(_person.PlayerId, isAccepted: false));
    }

    /// <summary>
    /// Returns the person as a PlayerFriend, from which the member overload takes the online state
    /// and the last login.
    /// </summary>
    private PlayerFriend ShowPerson(GuildMember person, bool isApplicant)
    {
        _person = person;
        Avatar.Sprite = IconHelper.GetAccountIconSprite(person.Avatar);
        (PersonName.Content, Level.Content, Power.Content) =
            (RichText.Escape(person.PlayerName), $"{"lv".Localize()} {person.PlayerLevel}", person.GetCombatPower().Format());
        (Asking.ActiveSelf, Own.ActiveSelf) = (isApplicant, person.PlayerId == NetworkController.ConnectionHandler?.PlayerId);
        // Without a connection the id comparison gives false, so no row is coloured as the
        // player's own.
        PersonName.Color = Own.ActiveSelf ? TextColors.Gold : TextColors.Primary;
        return person.AsFriend;
    }
}
