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
    public void Show(ArenaRewardTier top, bool isOwn)
    {
        OwnRankHighlight.ActiveSelf = isOwn;
        RankIcon.Sprite = top.GetBadge();
        RankTxt.Content = top.PositionsTextKey.Localize();
        RankTxt.Color = isOwn ? TextColors.Gold : TextColors.Primary;
        for (var i = 0; i < Rewards.Length; i++)
        {
            Rewards[i].Object.ActiveSelf = i < top.Rewards.Count;
            if (i < top.Rewards.Count) Rewards[i].SetMoney(new Money((MoneyType)top.Rewards[i].Id, top.Rewards[i].Value));
        }
    }
}
