/*
 * Presents a chosen tower floor and sends the request to fight on it. UpdateInfo takes the floor
 * and the player's progress and fills the display, while Reckon sums the team's power on
 * activation and after each team change. ShowPower joins both results, so it runs at the end of
 * either path and sets the start button. A click checks the cost, then hands over to TowerHandler,
 * whose callback opens the battle.
 */
namespace Eightfold;

/// <summary>Details of the selected tower floor: requirements, hazards, rewards, team and the start button.</summary>
public sealed class FloorSelectionInformation : SceneComponent
{
    private const float ToastSeconds = 2;

    private DifficultLevel _difficulty;
    private ConfigTowerElementData _floor = null!;
    private int _reached;
    private double _power;

    /// <summary>Whether a request to start the battle is pending.</summary>
    private bool _isAsking;

    [FromTemplate] private Text FloorTxt { get; set; } = null!;
    [FromTemplate] private Text ConditionTxt { get; set; } = null!;
    [FromTemplate] private Text PowerTxt { get; set; } = null!;

    [FromTemplate] private Text TimeOut { get; set; } = null!;

    /// <summary>Hazard icons, in the order of the effect types.</summary>
    [FromTemplate] private SceneObject[] Hazards { get; set; } = [];

    [FromTemplate] private SceneObject Dangers { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;
    [FromTemplate] private TeamPlaces Team { get; set; } = null!;
    [FromTemplate] private Button StartBtn { get; set; } = null!;
    [FromTemplate] private Text RequiredStaminaTxt { get; set; } = null!;

    /// <summary>Called when the player has changed the team.</summary>
    public Action? TeamChanged { get; set; }

    /// <summary>
    /// Falls back to an empty team while there is no hero data, which makes the sum in Reckon 0.
    /// </summary>
    private static List<PlayerHero> Heroes => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.TowerMode) ?? [];

    public void UpdateInfo(DifficultLevel difficulty, int floorId, int reached)
    {
        (_difficulty, _reached, _floor) = (difficulty, reached, ConfigTowerFollowModeData.Of(difficulty).CalculateConfigTowerElementData(floorId)!);
        // Progress is a single number, so each floor up to it counts as done: with 12 reached,
        // floor 12 is done and 13 is not.
        var isDone = reached >= floorId;
        FloorTxt.Content = ManagerTowerMode.FloorName(floorId);
        ConditionTxt.Content = isDone ? "floor_done".Localize() : UtilityGame.Format("power_needed_together".Localize(), _floor.CombatPowerRequired.Format());
        ConditionTxt.Color = isDone ? Ink.Good : Ink.Pale;
        PowerTxt.Object.ActiveSelf = !isDone;
        // The remainder is padded to two digits, so 65 seconds read 1:05 and not 1:5.
        TimeOut.Content = $"{_floor.TimeOut / 60}:{_floor.TimeOut % 60:00}";
        // Everything is hidden before the loop, which never hides anything itself. Otherwise icons
        // of the last floor would remain.
        Dangers.ActiveSelf = false;
        foreach (var hazard in Hazards) hazard.ActiveSelf = false;
        // The array starts at 0 but effect types at 1, hence the subtraction. The icons in the
        // template must keep the order of the types and cover each type in use.
        foreach (var (hazard, _) in TowerHelper.GetHazards(floorId, difficulty, DataAccountPlayer.PlayerTower?.CurrentData ?? 0))
            Dangers.ActiveSelf = Hazards[hazard.EffectType - 1].ActiveSelf = true;
        ModuleShowRewards.GenerateRewards(RewardLists.ConvertBonusGoldAndExpWithVip(_floor.Rewards), isClaimed: isDone);
        RequiredStaminaTxt.Content = $"{_floor.Cost.Value}";
        // Uses the power from the last Reckon, since choosing another floor doesn't change the
        // team.
        ShowPower();
    }

    public void OnClickStart()
    {
        if (_isAsking) return;
        if (!ResourcesUtil.Instance.IsEnough(_floor.Cost))
        {
            PopupManager_uGUI.Instance.OpenToast(ThingTexts.NotEnough(MoneyType.Stamina), ToastSeconds);
            return;
        }
        // Set only after the cost check, so a player short of stamina can click again later.
        _isAsking = true;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
        // The callback runs after the answer, when the fields may already describe another floor,
        // so it uses these copies.
        var (floorId, difficulty) = (_floor.FloorId, _difficulty);
        TowerHandler.StartTower(floorId, difficulty, Heroes.ConvertAll(hero => hero.HeroId),
            battleId => MapLevelManager.Instance.StartTowerFloor(floorId, difficulty, battleId), refused: () => _isAsking = false);
    }

    protected override void OnCreated() => Team.Changed = () =>
    {
        Reckon();
        TeamChanged?.Invoke();
    };

    protected override void OnActivated()
    {
        // A successful start leaves the flag set, so without this reset the button would do
        // nothing when the player comes back.
        _isAsking = false;
        Reckon();
    }

    /// <summary>Updates the combat power, which is the sum of all heroes in the team.</summary>
    private void Reckon()
    {
        _power = Heroes.Sum(UnitStatsDisplay.GetCombatPower);
        // No floor is set until the first UpdateInfo, and ShowPower reads it.
        if (_floor is not null) ShowPower();
    }

    private void ShowPower()
    {
        var isStrong = _power >= _floor.CombatPowerRequired;
        PowerTxt.Content = UtilityGame.Format("power_own".Localize(), _power.Format());
        PowerTxt.Color = isStrong ? Ink.Good : Ink.Bad;
        // Completed floors and those further up stay locked even for a strong team: with 4
        // reached, only floor 5 can be started.
        StartBtn.Interactable = isStrong && _floor.FloorId == _reached + 1;
    }
}
