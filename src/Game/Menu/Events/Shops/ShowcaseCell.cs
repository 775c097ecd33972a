using System.Numerics;

namespace Eightfold;

/// <summary>Pack on a stage, with heroes who wear its costumes.</summary>
public sealed class ShowcaseCell : SceneComponent
{
    private CellList<EventGuest>? _wearers;
    private CellList<CostumeLine>? _costumes;
    private CellList<PackLine>? _lines;
    private PurchasePack _pack = null!;
    private bool _isOnlyOne;

    [FromTemplate] private Template? WearerTemplate { get; set; }
    [FromTemplate] private Transform? Wearers { get; set; }
    [FromTemplate] private Template? CostumeTemplate { get; set; }
    [FromTemplate] private Transform? Costumes { get; set; }
    [FromTemplate] private Template? LineTemplate { get; set; }
    [FromTemplate] private Transform? Lines { get; set; }

    /// <summary>Other contents of the pack, and its daily rewards.</summary>
    [FromTemplate] private ModuleShowRewards? Things { get; set; }

    [FromTemplate] private ModuleShowRewards? Daily { get; set; }
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;
    [FromTemplate] private Text Gain { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;

    /// <summary>Curtain in front of a sold-out pack.</summary>
    [FromTemplate] private SceneObject? Curtain { get; set; }

    internal void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player, bool isOnlyOne)
    {
        (_pack, _isOnlyOne) = (pack, isOnlyOne);
        var (costumes, others) = (pack.Rewards.FindAll(IsCostume), pack.GetRewards().Concat(pack.Bonus).Where(thing => !IsCostume(thing)).ToList());
        // Mirrors every second hero, so that two of them face each other.
        _wearers?.Show([.. costumes.Index()], (wearer, costume) =>
        {
            wearer.Transform.LocalScale = new Vector3(costume.Index % 2 == 0 ? 1 : -1, 1, 1);
            wearer.Show(costume.Item.Id);
        });
        _costumes?.Show(costumes, (line, costume) => line.Show(costume));
        _lines?.Show(others, (line, thing) => line.Show(thing));
        Things.OrNull()?.GenerateRewards(others, "×{0}");
        Daily.OrNull()?.GenerateRewards(pack.RewardDaily, "×{0}");
        Gain.Content = pack.DiscountLabel;
        Pennant.ActiveSelf = pack.DiscountLabel.Length > 0;
        if (Curtain.OrNull() is { } curtain) curtain.ActiveSelf = family.RemainingOf(pack, player) == 0 && !pack.Rewards.Exists(player.Owns);
        Price.Show(family, pack, player);
    }

    protected override void OnCreated()
    {
        if (Wearers.OrNull() is { } wearers) _wearers = new CellList<EventGuest>(WearerTemplate!, wearers);
        if (Costumes.OrNull() is { } costumes) _costumes = new CellList<CostumeLine>(CostumeTemplate!, costumes);
        if (Lines.OrNull() is { } lines) _lines = new CellList<PackLine>(LineTemplate!, lines);
        Price.Asks = buy => AskAboutHeroes(() => AskAboutOthers(buy));
    }

    private static bool IsCostume(Resource thing) => thing.Type == TypeResources.Costume;

    /// <summary>Asks for confirmation if the player doesn't have the hero who can wear a costume.</summary>
    private void AskAboutHeroes(Action goOn)
    {
        if (_pack.Rewards.TrueForAll(thing => CostumeLine.HeroOf(thing) is not { } hero || PlayerContext.Local.Account.Heroes.IsUnlock(hero))) goOn();
        else PopupManager_uGUI.Instance.OpenNotification("not_own_enough_hero".Localize(), goOn, isYesNo: true);
    }

    private void AskAboutOthers(Action goOn)
    {
        if (_isOnlyOne) PopupManager_uGUI.Instance.OpenNotification("can_buy_only_one_of_two".Localize(), goOn, isYesNo: true);
        else goOn();
    }
}
