namespace Eightfold;

/// <summary>Row with the season reward of an arena rank, or of top positions in the highest rank.</summary>
public sealed class ArenaRewardRow : SceneComponent
{
    /// <summary>Highlights the player's current rank.</summary>
    [FromTemplate] private SceneObject OwnRankHighlight { get; set; } = null!;

    [FromTemplate] private Image RankIcon { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] Rewards { get; set; } = [];

    /// <param name="isOwn">Whether the player has this rank now.</param>
    public void Show(ArenaRewardTier tier, bool isOwn)
    {
        OwnRankHighlight.ActiveSelf = isOwn;
        RankIcon.Sprite = tier.GetBadge();
        RankTxt.Content = tier.PositionsTextKey.Localize();
        RankTxt.Color = isOwn ? TextColors.Gold : TextColors.Primary;
        for (var i = 0; i < Rewards.Length; i++)
        {
            Rewards[i].Object.ActiveSelf = i < tier.Rewards.Count;
            if (i < tier.Rewards.Count) Rewards[i].SetMoney(new Money((MoneyType)tier.Rewards[i].Id, tier.Rewards[i].Value));
        }
    }
}
