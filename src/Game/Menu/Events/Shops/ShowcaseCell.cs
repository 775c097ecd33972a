/*
 * Fills one stage with a purchasable pack, splitting its contents into costumes, which heroes
 * wear, and other items, which appear as rows or icons. The stage's template decides which of
 * these views exist: OnCreated builds a list only where its parent is present, and Show skips the
 * rest. Show therefore relies on OnCreated having run. The price button handles buying and calls
 * back here for confirmation.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Pack on a stage, with heroes who wear its costumes.</summary>
public sealed class ShowcaseCell : SceneComponent
{
    /// <summary>
    /// Stays null if the template has no parent for the list; a parent without its cell template
    /// breaks the precondition of OnCreated.
    /// </summary>
    private CellList<CostumedHero>? _wearers;
    private CellList<CostumeRow>? _costumes;
    private CellList<PackItemRow>? _otherItemRows;
    private bool _allowsOnlyOnePurchase;

    [FromTemplate] private Template? WearerTemplate { get; set; }
    [FromTemplate] private Transform? Wearers { get; set; }
    [FromTemplate] private Template? CostumeTemplate { get; set; }
    [FromTemplate] private Transform? Costumes { get; set; }
    [FromTemplate] private Template? OtherItemTemplate { get; set; }

    /// <summary>Parent of the rows for the contents other than costumes.</summary>
    [FromTemplate] private Transform? OtherItemList { get; set; }

    /// <summary>Icons of the contents other than costumes.</summary>
    [FromTemplate] private ModuleShowRewards? OtherItems { get; set; }

    [FromTemplate] private ModuleShowRewards? DailyRewards { get; set; }
    /// <summary>Pennant with the discount.</summary>
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;
    [FromTemplate] private Text Discount { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    /// <summary>Curtain in front of a sold-out pack.</summary>
    [FromTemplate] private SceneObject? Curtain { get; set; }

    internal void Show(PackFamily family, PurchasePack pack, PlayerContext player, bool allowsOnlyOnePurchase)
    {
        _allowsOnlyOnePurchase = allowsOnlyOnePurchase;
        // Costumes come from Rewards alone, while the other items also draw on GetRewards() and
        // Bonus.
        var (costumes, others) = (pack.Rewards.FindAll(IsCostume), pack.GetRewards().Concat(pack.Bonus).Where(item => !IsCostume(item)).ToList());
        // Mirrors every second hero, so that two of them face each other.
        _wearers?.Show([.. costumes.Index()], (wearer, costume) =>
        {
            wearer.Transform.LocalScale = new Vector3(costume.Index % 2 == 0 ? 1 : -1, 1, 1);
            wearer.Show(costume.Item.Id);
        });
        _costumes?.Show(costumes, (line, costume) => line.Show(costume));
        _otherItemRows?.Show(others, (line, item) => line.Show(item));
        OtherItems.OrNull()?.ShowRewards(others, "×{0}");
        DailyRewards.OrNull()?.ShowRewards(pack.DailyRewards, "×{0}");
        Discount.Content = pack.DiscountLabel;
        Pennant.ActiveSelf = pack.DiscountLabel.Length > 0;
        // The curtain needs both conditions: no purchases remain and the player owns none of the
        // rewards. With 0 remaining but one reward owned, it stays open.
        if (Curtain.OrNull() is { } curtain) curtain.ActiveSelf = family.RemainingPurchasesOf(pack, player) == 0 && !pack.Rewards.Exists(player.Owns);
        Price.Show(family, pack, player);
    }

    protected override void OnCreated()
    {
        if (Wearers.OrNull() is { } wearers) _wearers = new CellList<CostumedHero>(WearerTemplate!, wearers);
        if (Costumes.OrNull() is { } costumes) _costumes = new CellList<CostumeRow>(CostumeTemplate!, costumes);
        if (OtherItemList.OrNull() is { } lines) _otherItemRows = new CellList<PackItemRow>(OtherItemTemplate!, lines);
        // Registered once, before any pack is shown; the handler reads the flag at purchase time,
        // so it follows the latest Show.
        Price.ConfirmPurchase = ConfirmOnlyPurchase;
    }

    private static bool IsCostume(Resource item) => item.Type == ResourceType.Costume;

    /// <summary>
    /// The purchase continues only through proceed: it is handed to the yes/no popup if just one
    /// pack may be bought, and otherwise called at once.
    /// </summary>
    private void ConfirmOnlyPurchase(Action proceed)
    {
        if (_allowsOnlyOnePurchase) PopupManager.Instance.OpenNotification("can_buy_only_one_of_two".Localize(), proceed, isYesNo: true);
        else proceed();
    }
}
