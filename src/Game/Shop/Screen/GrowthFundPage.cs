/*
 * Draws two parallel rows of cells from one shared list of reward steps, one for the free rewards
 * and one for the premium ones. OnCreated builds the cell lists and wires the buy button once;
 * Show then redraws everything from the player's current data, and ModuleUIShop calls it again
 * after purchases and shop changes. CountClaimable applies the same claim test as the cells, so
 * its number matches the cells that have a claim action.
 */
namespace Eightfold;

/// <summary>Shop page of the growth fund: rewards for account levels, in a free row and in one for players who have bought the fund.</summary>
public sealed class GrowthFundPage : ShopPage
{
    private CellList<MilestoneCell> _freeCells = null!;
    private CellList<MilestoneCell> _premiumCells = null!;

    [FromTemplate] private Template FreeTemplate { get; set; } = null!;
    [FromTemplate] private Template PremiumTemplate { get; set; } = null!;
    /// <summary>Row of the free rewards.</summary>
    [FromTemplate] private Transform Free { get; set; } = null!;
    /// <summary>Row of the rewards for players who have bought the fund.</summary>
    [FromTemplate] private Transform Premium { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text TotalRewards { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private SceneObject FundOffer { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    private static List<RewardStep> Steps => AssetPaths.GrowthFundRewards.Get()!.Steps;

    /// <summary>
    /// Only the first pack of the asset is sold here; its VIP points also enter the total.
    /// </summary>
    private static PurchasePack Pack => AssetPaths.GrowthFundPacks.Get()!.Packs[0];

    /// <summary>Number of rewards that can be claimed now.</summary>
    internal static int CountClaimable(PlayerContext player) =>
        ((bool[])[false, true]).Sum(isPremium => Steps.Count(step => player.Shop.CanClaimGrowthReward(step, isPremium, player.Info.Level)));

    internal override void Show(ShopTabContent content, PlayerContext player)
    {
        Level.Content = $"{"your_account_level".Localize()} <color=#8FC1FF>{player.Info.Level}</color>";
        Progress.Fill = AssetPaths.GrowthFundRewards.Get()!.GetProgressFill(player.Info.Level);
        Fill(_freeCells, isPremium: false);
        Fill(_premiumCells, isPremium: true);
        FundOffer.ActiveSelf = !player.Shop.IsGrowthFundBought;
        // Adds up the first premium reward of each step, the same entry that the premium cell
        // shows, so first rewards of 100, 200 and 300 give 600. The sum is labelled as gems
        // without looking at the type, so these entries have to be gems.
        TotalRewards.Content = CurrencyTexts.FormatAmount((int)MoneyType.Gem, Steps.Sum(step => step.PremiumRewards[0].Value))
            + $", +{CurrencyTexts.FormatAmount((int)MoneyType.VipPoint, Pack.VipPoints)}";
        BuyButton.Show(Pack, isEnabled: true, isGold: true);

        void Fill(CellList<MilestoneCell> cells, bool isPremium) => cells.Show(Steps, (cell, step) =>
        {
            var isClaimed = (isPremium ? player.Shop.ClaimedPremiumGrowthLevels : player.Shop.ClaimedFreeGrowthLevels).Contains(step.Id);
            // The step's Id doubles as the required account level: step 10 counts as reached from
            // level 10 on. The lock concerns only the premium row and is independent of the level.
            cell.Show((isPremium ? step.PremiumRewards : step.Rewards)[0], step.Id, player.Info.Level >= step.Id, isClaimed,
                isPremium && !player.Shop.IsGrowthFundBought,
                player.Shop.CanClaimGrowthReward(step, isPremium, player.Info.Level) ? () => ShopHandler.ClaimGrowthFundReward(isPremium, step.Id) : null);
        });
    }

    protected override void OnCreated()
    {
        (_freeCells, _premiumCells) = (new CellList<MilestoneCell>(FreeTemplate, Free), new CellList<MilestoneCell>(PremiumTemplate, Premium));
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(PackFamily.GrowthFund, Pack));
    }
}
