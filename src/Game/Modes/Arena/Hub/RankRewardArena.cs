namespace Eightfold;

/// <summary>A rank of the arena, or a place in its last one, and what it brings.</summary>
public sealed class RankRewardArena : SceneComponent
{
    [FromTemplate] private SceneObject OwnRow { get; set; } = null!;
    [FromTemplate] private Image RankIcon { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] Rewards { get; set; } = [];

    /// <param name="isOwn">The player has this rank now.</param>
    public void Show(RewardTop top, bool isOwn)
    {
        OwnRow.ActiveSelf = isOwn;
        RankIcon.Sprite = top.GetBadge();
        RankTxt.Content = top.RankRangeKeyLocalize.Localize();
        RankTxt.Color = isOwn ? Ink.Gold : Ink.Bright;
        for (var i = 0; i < Rewards.Length; i++)
        {
            Rewards[i].Object.ActiveSelf = i < top.Rewards.Count;
            if (i < top.Rewards.Count) Rewards[i].SetMoney(new Money((MoneyType)top.Rewards[i].Id, top.Rewards[i].Value));
        }
    }
}
