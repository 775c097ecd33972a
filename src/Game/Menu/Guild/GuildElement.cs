namespace Eightfold;

/// <summary>Guild in the list of guilds to join.</summary>
public sealed class GuildElement : SceneComponent
{
    private GuildSearchInfo _guild = null!;

    public Action<GuildSearchInfo>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private SceneObject Pick { get; set; } = null!;

    [FromTemplate] private Image Emblem { get; set; } = null!;
    [FromTemplate] private Text GuildName { get; set; } = null!;
    [FromTemplate] private Text Members { get; set; } = null!;
    [FromTemplate] private Text Status { get; set; } = null!;

    public void Show(GuildSearchInfo guild, bool isSelected)
    {
        _guild = guild;
        Pick.ActiveSelf = isSelected;
        Emblem.Sprite = IconHelper.GetGuildIconSprite(guild.Avatar);
        GuildName.Content = RichText.Escape(guild.GuildName);
        Members.Content = $"{guild.MemberCount}/{Loaders.GuildConfigData.Get()!.GuildMaxMember}";
        (Status.Key, Status.Color) = guild.IsApplied ? ("guild_applied", TextColors.Gold)
            : guild.IsPublic ? ("guild_public", Color.Hex("#7BE495"))
            : ("guild_private", TextColors.Secondary);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_guild));
}
