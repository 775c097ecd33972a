using System.Globalization;

namespace Eightfold;

/// <summary>Popup that sells levels of a pass. It shows the rewards and the price for the selected number of levels.</summary>
public sealed class ModuleUiBattlePassBuyLevel : AnimatorUGUIPanel, IPassPopup
{
    private LiveEvent _live = null!;
    private int _next;

    [FromTemplate] private Text CurrentLevelTxt { get; set; } = null!;
    [FromTemplate] private Text NextLevelTxt { get; set; } = null!;
    [FromTemplate] private Text BuyLevelTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private PriceButton BuyBtn { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live.Standing is IPass pass) Choose(pass.Level + 1);
    }

    /// <param name="levels">Number of levels to add to the selection; negative to remove some.</param>
    public void Step(int levels) => Choose(_next + levels);

    /// <summary>Selects only the next level.</summary>
    public void ToLeast() => Choose(0);

    /// <summary>Selects as many levels as the player can afford.</summary>
    public void ToMost()
    {
        if (_live is not { Now: { } now, Standing: IPass pass }) return;
        var most = pass.Level;
        while (_live.Leveling!.BuyTo(most + 1, pass, now) is { IsPossible: true } deal && ResourcesUtil.Instance.IsEnough([.. deal.Costs])) most++;
        Choose(most);
    }

    public void Buy() => GameEventHandler.BuyLevels(_live, _next);

    protected override void OnCreated() => ShopSignals.Changed.Listen(this, () =>
    {
        if (IsOpened && _live.Standing is IPass pass && pass.Level >= _next) Withdraw();
    });

    private void Choose(int level)
    {
        if (_live is not { Now: { } now, Standing: IPass pass } || pass.Level >= _live.Leveling!.MaxLevelOf(now)) return;
        _next = Math.Clamp(level, pass.Level + 1, _live.Leveling.MaxLevelOf(now));
        CurrentLevelTxt.Content = pass.Level.ToString(CultureInfo.InvariantCulture);
        NextLevelTxt.Content = _next.ToString(CultureInfo.InvariantCulture);
        BuyLevelTxt.Content = UtilityGame.Format("purchase_level_number".Localize(), _next - pass.Level);
        var brought = from claim in _live.Claims.OfType<PassClaim>() where !claim.IsPremium || pass.IsPremium
                      from step in claim.Steps(now) where step.Id > pass.Level && step.Id <= _next
                      from reward in step.Rewards select reward;
        Rewards.GenerateRewards(Resource.Combine([.. brought]), "×{0}");
        BuyBtn.Show(_live.Leveling.BuyTo(_next, pass, now).Costs[0]);
    }
}
