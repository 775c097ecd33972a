/*
 * Shows one tower floor and starts its battle. Show stores the floor, the difficulty and the
 * progress, then fills the texts, hazard icons and rewards. The team's power is kept apart from
 * this: UpdatePower recomputes it on activation, on a team change and when hero data is answered.
 * Both paths end in ShowPower, which compares the two and decides whether the start button works.
 */
namespace Eightfold;

/// <summary>Details of the selected tower floor: requirements, hazards, rewards, team and the start button.</summary>
public sealed class FloorDetails : SceneComponent
{
    private DifficultyLevel _difficulty;
    private TowerFloor _floor = null!;
    private int _completedFloor;
    private double _teamPower;

    /// <summary>Whether a request to start the battle is pending.</summary>
    private bool _isRequestPending;

    [FromTemplate] private Text FloorTxt { get; set; } = null!;
    [FromTemplate] private Text ConditionTxt { get; set; } = null!;
    [FromTemplate] private Text PowerTxt { get; set; } = null!;

    [FromTemplate] private Text TimeLimitText { get; set; } = null!;

    /// <summary>Hazard icons, in the order of the effect types.</summary>
    [FromTemplate] private SceneObject[] Hazards { get; set; } = [];

    [FromTemplate] private SceneObject HazardPanel { get; set; } = null!;

    /// <summary>Rewards of the floor.</summary>
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    [FromTemplate] private TeamSlots Team { get; set; } = null!;
    [FromTemplate] private Button StartBtn { get; set; } = null!;
    [FromTemplate] private Text RequiredStaminaTxt { get; set; } = null!;

    /// <summary>Called when the player has changed the team.</summary>
    public Action? TeamChanged { get; set; }

    /// <summary>
    /// Read anew on each use, so it follows the current formation. Without hero data the list is
    /// empty and the power is 0.
    /// </summary>
    private static List<PlayerHero> Heroes => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.TowerMode) ?? [];

    public void Show(DifficultyLevel difficulty, int floorId, int completedFloor)
    {
        (_difficulty, _completedFloor, _floor) = (difficulty, completedFloor, TowerFloors.Of(difficulty).GetFloor(floorId)!);
        var isDone = completedFloor >= floorId;
        FloorTxt.Content = ManagerTowerMode.GetFloorName(floorId);
        ConditionTxt.Content = isDone ? "floor_done".Localize() : UtilityGame.Format("power_needed_together".Localize(), _floor.RequiredPower.Format());
        ConditionTxt.Color = isDone ? TextColors.Good : TextColors.Secondary;
        PowerTxt.Object.ActiveSelf = !isDone;
        // Seconds become minutes and two-digit seconds: 125 gives 2:05.
        TimeLimitText.Content = $"{_floor.TimeLimit / 60}:{_floor.TimeLimit % 60:00}";
        // The loop below only switches icons on, so those of the previously shown floor must go
        // first. Without hazards the panel stays hidden.
        HazardPanel.ActiveSelf = false;
        foreach (var hazard in Hazards) hazard.ActiveSelf = false;
        // Effect types count from 1, so type 3 lights Hazards[2]. A type without an icon would
        // throw. A hazard with several positions comes up repeatedly and just sets the same icon
        // again.
        foreach (var (hazard, _) in TowerHelper.GetHazards(floorId, difficulty, DataAccountPlayer.PlayerTower?.DataId ?? 0))
            HazardPanel.ActiveSelf = Hazards[hazard.EffectType - 1].ActiveSelf = true;
        ModuleShowRewards.ShowRewards(RewardHelper.AddVipBonus(_floor.Rewards), isClaimed: isDone);
        RequiredStaminaTxt.Content = $"{_floor.Cost.Value}";
        ShowPower();
    }

    public void OnClickStart()
    {
        if (_isRequestPending) return;
        if (!ResourcesUtil.Instance.CanAfford(_floor.Cost))
        {
            Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
            return;
        }
        // Stays set after a successful start, which blocks a second request. Only a refusal or the
        // next activation clears it.
        _isRequestPending = true;
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        // Copied because another floor may be selected before the answer arrives, and the battle
        // must match the request.
        var (floorId, difficulty) = (_floor.FloorId, _difficulty);
        TowerHandler.StartTower(floorId, difficulty, Heroes.ConvertAll(hero => hero.HeroId),
            battleId => MapLevelManager.Instance.StartTowerFloor(floorId, difficulty, battleId), refused: () => _isRequestPending = false);
    }

    protected override void OnCreated()
    {
        Team.Changed = () =>
        {
            UpdatePower();
            TeamChanged?.Invoke();
        };
        AccountSignals.PartsRequestAnswered.Listen(this, UpdatePower, PlayerDataType.HERO_COLLECTION);
    }

    protected override void OnActivated()
    {
        _isRequestPending = false;
        UpdatePower();
    }

    /// <summary>Updates the team's combat power, which is the sum of its heroes' combat power.</summary>
    private void UpdatePower()
    {
        _teamPower = Heroes.Sum(HeroStatCalculator.GetCombatPower);
        // Activation can come before the first Show, when there is no floor to compare with yet.
        if (_floor is not null) ShowPower();
    }

    private void ShowPower()
    {
        var isStrong = _teamPower >= _floor.RequiredPower;
        PowerTxt.Content = UtilityGame.Format("power_own".Localize(), _teamPower.Format());
        PowerTxt.Color = isStrong ? TextColors.Good : TextColors.Bad;
        // Only the floor right after the last completed one can be started: with 7 completed that
        // is floor 8, however strong the team is.
        StartBtn.Interactable = isStrong && _floor.FloorId == _completedFloor + 1;
    }
}
