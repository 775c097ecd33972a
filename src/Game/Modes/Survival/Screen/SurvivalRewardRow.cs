/*
 * Draws one rank bracket into fixed icon and value slots; Show sets highlight, color and slot
 * visibility anew each time, so a row can be reused for another bracket.
 */
namespace Eightfold;

/// <summary>Row with the season reward of a rank bracket.</summary>
public sealed class SurvivalRewardRow : SceneComponent
{
    [FromTemplate] private SceneObject OwnBracketHighlight { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private Image[] Icons { get; set; } = [];
    [FromTemplate] private Text[] Values { get; set; } = [];

    /// <param name="isOwn">Whether the player is in this bracket.</param>
    public void Show(SeasonRankRange range, bool isOwn)
    {
        OwnBracketHighlight.ActiveSelf = isOwn;
        RankTxt.Content = range.RangeTextKey.Localize();
        RankTxt.Color = isOwn ? TextColors.Gold : TextColors.Primary;
        for (var i = 0; i < Icons.Length; i++)
        {
            // Null past the last reward: with two rewards and three slots, the third icon is
            // hidden and its text emptied. Values is read at the same index, so it needs at least
            // as many entries as Icons.
            var reward = range.Rewards.ElementAtOrDefault(i);
            Icons[i].Object.ActiveSelf = reward is not null;
            Values[i].Content = reward is null ? "" : reward.Value.Format();
            if (reward is not null) Icons[i].Sprite = IconHelper.GetIcon(reward);
        }
    }
}
