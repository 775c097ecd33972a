using System.Globalization;

namespace Eightfold;

/// <summary>Popup that sells levels of a pass. It shows the rewards and the price for the selected number of levels.</summary>
public sealed class ModuleUiBattlePassBuyLevel : AnimatorUGUIPanel, IPassPopup
{
    private LiveEvent _live = null!;
    private int _selectedLevel;

    [FromTemplate] private Text CurrentLevelTxt { get; set; } = null!;
    [FromTemplate] private Text NextLevelTxt { get; set; } = null!;
    [FromTemplate] private Text BuyLevelTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private PriceButton BuyBtn { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live.Progress is IPass pass) SelectLevel(pass.Level + 1);
    }

    /// <param name="levels">Number of levels to add to the selection; negative to remove some.</param>
    public void Step(int levels) => SelectLevel(_selectedLevel + levels);

    /// <summary>Selects only the next level.</summary>
    public void ToLeast() => SelectLevel(0);

    /// <summary>Selects as many levels as the player can afford.</summary>
    public void ToMost()
    {
        if (_live is not { ActiveContext: { } context, Progress: IPass pass }) return;
        var affordableLevel = pass.Level;
        while (_live.Leveling!.BuyLevelsUpTo(affordableLevel + 1, pass, context) is { IsPossible: true } purchase
            && ResourcesUtil.Instance.IsEnough([.. purchase.Costs])) affordableLevel++;
        SelectLevel(affordableLevel);
    }

    public void Buy() => GameEventHandler.BuyLevels(_live, _selectedLevel);

    protected override void OnCreated() => ShopSignals.Changed.Listen(this, () =>
    {
        if (IsOpened && _live.Progress is IPass pass && pass.Level >= _selectedLevel) CloseThis();
    });

    private void SelectLevel(int level)
    {
        if (_live is not { ActiveContext: { } context, Progress: IPass pass } || pass.Level >= _live.Leveling!.MaxLevelOf(context)) return;
        _selectedLevel = Math.Clamp(level, pass.Level + 1, _live.Leveling.MaxLevelOf(context));
        CurrentLevelTxt.Content = pass.Level.ToString(CultureInfo.InvariantCulture);
        NextLevelTxt.Content = _selectedLevel.ToString(CultureInfo.InvariantCulture);
        BuyLevelTxt.Content = UtilityGame.Format("purchase_level_number".Localize(), _selectedLevel - pass.Level);
        var newRewards = from claim in _live.Claims.OfType<PassClaim>() where !claim.IsPremium || pass.IsPremium
                      from step in claim.Steps(context) where step.Id > pass.Level && step.Id <= _selectedLevel
                      from reward in step.Rewards select reward;
        Rewards.GenerateRewards(Resource.Combine([.. newRewards]), "×{0}");
        BuyBtn.Show(_live.Leveling.BuyLevelsUpTo(_selectedLevel, pass, context).Costs[0]);
    }
}
