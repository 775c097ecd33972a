namespace Eightfold;

/// <summary>Row with a guild member's contribution to a stage of the guild war.</summary>
public sealed class GuildContributionRow : SceneComponent
{
    /// <summary>Highlight of the player's own row.</summary>
    [FromTemplate] private SceneObject OwnRowHighlight { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private Text MemberName { get; set; } = null!;

    /// <summary>Contribution in percent of the stage.</summary>
    [FromTemplate] private Text ContributionText { get; set; } = null!;

    /// <summary>Returns the contributions of the current members, highest first. Members without a contribution are left out.</summary>
    public static List<(GuildMember Member, float Contribution)> GetContributions(GuildDetail guild, GuildWar war, int stageId) =>
        [.. guild.AllMembers.Values
            .Select(member => (member, war.GetContribution(member.PlayerId, stageId)))
            .Where(entry => entry.Item2 > 0)
            .OrderByDescending(entry => entry.Item2)];

    public void Show(GuildMember member, float contribution)
    {
        OwnRowHighlight.ActiveSelf = member.PlayerId == NetworkController.ConnectionHandler?.PlayerId;
        Avatar.Sprite = IconHelper.GetAvatar(member.AvatarId);
        (MemberName.Content, ContributionText.Content) = (RichText.Escape(member.PlayerName), string.Create(Text.Culture, $"{contribution:N2}%"));
        MemberName.Color = ContributionText.Color = OwnRowHighlight.ActiveSelf ? TextColors.Gold : TextColors.Primary;
    }
}
