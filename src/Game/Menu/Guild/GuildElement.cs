/*
 * Draws one guild entry and reports clicks on it. Show must run before a click, because the
 * handler added in OnCreated passes the guild stored there to Pressed, and the owner decides what
 * follows and which entry is highlighted.
 */
namespace Eightfold;

/// <summary>Guild in the list of guilds to join.</summary>
public sealed class GuildElement : SceneComponent
{
    private GuildSearchInfo _guild = null!;

    public Action<GuildSearchInfo>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    [FromTemplate] private Image Emblem { get; set; } = null!;
    [FromTemplate] private Text GuildName { get; set; } = null!;
    [FromTemplate] private Text MemberCount { get; set; } = null!;
    [FromTemplate] private Text Status { get; set; } = null!;

    /// <summary>
    /// A pending application outranks visibility in the status, so a public guild the player has
    /// applied to reads guild_applied.
    /// </summary>
    public void Show(GuildSearchInfo guild, bool isSelected)
    {
        _guild = guild;
        SelectedHighlight.ActiveSelf = isSelected;
        Emblem.Sprite = IconHelper.GetGuildIcon(guild.EmblemId);
        GuildName.Content = RichText.Escape(guild.GuildName);
        // Throws if the guild configuration isn't loaded.
        MemberCount.Content = $"{guild.MemberCount}/{AssetPaths.GuildConfigData.Get()!.MaxMembers}";
        (Status.Key, Status.Color) = guild.HasApplied ? ("guild_applied", TextColors.Gold)
            : guild.IsPublic ? ("guild_public", Color.Hex("#7BE495"))
            : ("guild_private", TextColors.Secondary);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_guild));
}
