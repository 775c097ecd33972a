namespace Eightfold;

/// <summary>The packs that open the second line of a pass, and how far each of them leads.</summary>
public sealed class ModuleUiBattlePassPurchase : AnimatorUGUIPanel, IPassPopup
{
    private CellList<BattlePassPackElement> _packs = null!;
    private LiveEvent _live = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live is not { Now: { } now, Standing: IPass pass }) return;
        var line = UtilityGame.CombineResource(live.Claims.OfType<PassClaim>().Where(claim => claim.IsPremium).SelectMany(claim => claim.Steps(now)).SelectMany(step => step.Rewards));
        // What is worn says more than any number.
        line = [.. line.OrderByDescending(reward => reward.Type == TypeResources.Costume)];
        var packs = live.Shops[0].Packs.Sold(Buyer.Player).ToList();
        _packs.Show(packs, (cell, pack) => cell.Show(live, pack, line, pass, now, isMain: pack == packs[^1]));
    }

    protected override void OnCreated()
    {
        _packs = new CellList<BattlePassPackElement>(PackTemplate, Packs);
        AnySignal.Listen(this, () =>
        {
            if (!IsOpened) return;
            if ((_live.Standing as IPass)?.IsPremium == true) Close();
            else Show(_live);
        }, ShopSignals.Bought, ShopSignals.Changed);
    }
}
