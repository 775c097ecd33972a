namespace Eightfold;

/// <summary>Row with a guild member's contribution to a stage of the guild war.</summary>
public sealed class TabGuildProgressElement : SceneComponent
{
    /// <summary>Highlight of the player's own row.</summary>
    [FromTemplate] private SceneObject Own { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private Text PersonName { get; set; } = null!;

    /// <summary>Contribution in percent of the stage.</summary>
    [FromTemplate] private Text Given { get; set; } = null!;

    /// <summary>Returns the contributions of the current members, highest first. Members without a contribution are left out.</summary>
    public static List<(GuildMember Member, float Given)> Of(GuildDetail guild, GuildWar war, int stage) =>
        [.. guild.AllMembers.Values
            .Select(member => (member, war.GetContribution(member.PlayerId, stage)))
            .Where(entry => entry.Item2 > 0)
            .OrderByDescending(entry => entry.Item2)];

    public void Show(GuildMember member, float contribution)
    {
        Own.ActiveSelf = member.PlayerId == NetworkController.ConnectionHandler?.PlayerId;
        Avatar.Sprite = IconHelper.GetAccountIconSprite(member.Avatar);
        (PersonName.Content, Given.Content) = (RichText.Escape(member.PlayerName), string.Create(Text.Culture, $"{contribution:N2}%"));
        PersonName.Color = Given.Color = Own.ActiveSelf ? TextColors.Gold : TextColors.Primary;
    }
}
