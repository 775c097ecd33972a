/*
 * Lets the player choose a target level of a pass and buy all levels up to it. Show stores the
 * event first, and the public selection methods then pass their wish to SelectLevel, which limits
 * it and redraws the texts, rewards and price. Buy sends the stored selection, so it depends on an
 * earlier successful SelectLevel. A shop signal closes the popup once the pass has reached the
 * selection.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Popup that sells levels of a pass. It shows the rewards and the price for the selected number of levels.</summary>
public sealed class ModuleUiBattlePassBuyLevel : AnimatedPanel, IPassPopup
{
    private CellList<PassRewardCell> _rewardCells = null!;
    private LiveEvent _liveEvent = null!;
    private int _selectedLevel;

    [FromTemplate] private Text CurrentLevelTxt { get; set; } = null!;
    [FromTemplate] private Text NextLevelTxt { get; set; } = null!;
    [FromTemplate] private Text BuyLevelTxt { get; set; } = null!;
    [FromTemplate] private Template RewardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Rewards { get; set; } = null!;
    [FromTemplate] private PriceButton BuyBtn { get; set; } = null!;

    public void Show(LiveEvent liveEvent)
    {
        _liveEvent = liveEvent;
        if (liveEvent.Progress is IPass pass) SelectLevel(pass.Level + 1);
    }

    /// <param name="levels">Number of levels to add to the selection; negative to remove some.</param>
    public void ChangeLevel(int levels) => SelectLevel(_selectedLevel + levels);

    /// <summary>Selects only the next level.</summary>
    public void SelectMinLevel() => SelectLevel(0);

    /// <summary>Selects as many levels as the player can afford.</summary>
    public void SelectMaxAffordableLevel()
    {
        if (_liveEvent is not { ActiveContext: { } context, Progress: IPass pass }) return;
        var affordableLevel = pass.Level;
        // Each round prices the whole purchase up to one level further, not that level alone. If
        // not even one level is affordable, the result stays at the current level and SelectLevel
        // raises it to the next one.
        while (_liveEvent.Leveling!.BuyLevelsUpTo(affordableLevel + 1, pass, context) is { IsPossible: true } purchase
            && ResourcesUtil.Instance.CanAfford([.. purchase.Costs]))
            affordableLevel++;
        SelectLevel(affordableLevel);
    }

    public void Buy() => LiveEventRequests.BuyLevels(_liveEvent, _selectedLevel);

    protected override void OnCreated()
    {
        _rewardCells = new CellList<PassRewardCell>(RewardTemplate, Rewards, cell => cell.SetOnClick(RewardDetails.ShowDetailOfCell));
        ShopSignals.Changed.Listen(this, () =>
        {
            // At this point no level would be left to buy between the player's level and the
            // selection.
            if (IsOpened && _liveEvent.Progress is IPass pass && pass.Level >= _selectedLevel) CloseThis();
        });
    }

    private void SelectLevel(int level)
    {
        // Below the maximum, the next level is at most the maximum, so the clamp gets a valid
        // range. Math.Clamp throws if its lower bound is above the upper one.
        if (_liveEvent is not { ActiveContext: { } context, Progress: IPass pass } || pass.Level >= _liveEvent.Leveling!.MaxLevelOf(context)) return;
        // Callers may pass any number. At level 3 of 10, 0 becomes 4 and 12 becomes 10.
        _selectedLevel = Math.Clamp(level, pass.Level + 1, _liveEvent.Leveling.MaxLevelOf(context));
        CurrentLevelTxt.Content = pass.Level.ToString(CultureInfo.InvariantCulture);
        NextLevelTxt.Content = _selectedLevel.ToString(CultureInfo.InvariantCulture);
        BuyLevelTxt.Content = UtilityGame.Format("purchase_level_number".Localize(), _selectedLevel - pass.Level);
        var claims = _liveEvent.Claims.OfType<PassClaim>().ToList();
        // If the pass has no free rewards, the premium ones are shown with a lock.
        var isLocked = !pass.IsPremium && claims.TrueForAll(claim => claim.IsPremium);
        // Steps count from the level after the current one up to and including the selected one:
        // at level 3 with 5 selected, those of 4 and 5.
        var newRewards = from claim in claims where !claim.IsPremium || pass.IsPremium || isLocked
                      from step in claim.Steps(context) where step.Id > pass.Level && step.Id <= _selectedLevel
                      from reward in step.Rewards select DataAccountPlayer.Account.ReplaceDuplicateCostume(reward);
        _rewardCells.Show(Resource.Combine([.. newRewards]), (cell, reward) =>
        {
            cell.InitData(reward, "×{0}", isClaimed: false);
            cell.SetState(isLocked, isClaimed: false);
            cell.SetGlowActive(false);
        });
        BuyBtn.Show(_liveEvent.Leveling.BuyLevelsUpTo(_selectedLevel, pass, context).Costs[0]);
    }
}
