/*
 * Shows the reward steps twice, as a free and a premium row, with the account level, the progress
 * and the fund's price around them. The cell lists come from OnCreated, which has to run before
 * Show. Show keeps no result between calls, so a claim or purchase becomes visible with the next
 * call. Waiting counts over both rows without needing an instance of the page.
 */
namespace Eightfold;

/// <summary>Shop page of the growth fund: rewards for account levels, in a free row and in one for players who have bought the fund.</summary>
public sealed class GrowthPage : ShopPage
{
    private CellList<LadderCell> _free = null!;
    private CellList<LadderCell> _premium = null!;

    [FromTemplate] private Template FreeTemplate { get; set; } = null!;
    [FromTemplate] private Template PremiumTemplate { get; set; } = null!;
    [FromTemplate] private Transform Free { get; set; } = null!;
    [FromTemplate] private Transform Premium { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Sum { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private SceneObject Fund { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    private static List<RewardStep> Steps => Loaders.ShopGrowthFundData.Get()!.Steps;

    private static PurchasePack Pack => Loaders.ShopGrowthFundPack.Get()!.Packs[0];

    /// <summary>Number of rewards that can be claimed now.</summary>
    internal static int Waiting(PlayerContext player) =>
        ((bool[])[false, true]).Sum(isPremium => Steps.Count(step => player.Shop.CanClaimGrowth(step, isPremium, player.Info.Level)));

    internal override void Show(ShopShelf shelf, PlayerContext player)
    {
        Level.Content = $"{"your_account_level".Localize()} <color=#8FC1FF>{player.Info.Level}</color>";
        Progress.Fill = Loaders.ShopGrowthFundData.Get()!.GetProgressFill(player.Info.Level);
        Fill(_free, isPremium: false);
        Fill(_premium, isPremium: true);
        // The offer disappears with the purchase, and the same flag unlocks the premium cells
        // below.
        Fund.ActiveSelf = !player.Shop.IsGrowthBought;
        // Each step contributes its first premium reward only, so a step without one would make
        // this throw. Steps worth 50 and 150 show 200 gems, followed by the VIP points that the
        // pack itself brings.
        Sum.Content =
            $"{CurrencyTexts.Count((int)MoneyType.Gem, Steps.Sum(step => step.Premium[0].Value))}, +{CurrencyTexts.Count((int)MoneyType.VipPoint, Pack.VipPoint)}";
        BuyButton.Show(Pack, isOn: true, isGold: true);

        void Fill(CellList<LadderCell> cells, bool isPremium) => cells.Show(Steps, (cell, step) =>
        {
            // Claims are recorded per row by step Id, so taking the free reward of a step leaves
            // its premium reward open.
            var isClaimed = (isPremium ? player.Shop.GrowthPremiumsClaimed : player.Shop.GrowthFreesClaimed).Contains(step.Id);
            // A null action tells the cell that nothing can be claimed, which also turns off its
            // light and claim button.
            cell.Show((isPremium ? step.Premium : step.Rewards)[0], step.Id, player.Info.Level >= step.Id, isClaimed, isPremium && !player.Shop.IsGrowthBought,
                player.Shop.CanClaimGrowth(step, isPremium, player.Info.Level) ? () => ShopHandler.ClaimGrowth(isPremium, step.Id) : null);
        });
    }

    protected override void OnCreated()
    {
        (_free, _premium) = (new CellList<LadderCell>(FreeTemplate, Free), new CellList<LadderCell>(PremiumTemplate, Premium));
        // Added here and not in Show, because each further call of Show would add another handler
        // and one press would then buy repeatedly.
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(PurchaseFamily.GrowthFund, Pack));
    }
}
