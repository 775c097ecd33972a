namespace Eightfold;

/// <summary>
/// How far a beginner has come. Each step is a component of the scene in which it happens; what isn't there has nothing
/// to say.
/// </summary>
public sealed class TutorialManagerNew : SingletonMonoDontDestroy<TutorialManagerNew>
{
    /// <summary>Win the first stage.</summary>
    public const int STEP_CAMPAIGN11 = 1000;

    /// <summary>Win the second one.</summary>
    public const int STEP_CAMPAIGN12 = 1001;

    /// <summary>Take up a weapon.</summary>
    public const int STEP_EQUIP = 1002;

    /// <summary>Enhance it.</summary>
    public const int STEP_UPGRADE = 1003;

    /// <summary>Back into the campaign.</summary>
    public const int STEP_CAMPAIGN_FOCUS_LAST_STEP = 1004;

    public const int STEP_COMPLETE = PlayerBasicInfo.CompletedTutorialStep;

    private const int SecondStage = 110102;
    private const int Teacher = 0;

    /// <summary>The step that begins.</summary>
    public static readonly Signal<int> StepChanged = new();

    private readonly List<TutorialStepNew> _steps = [];

    /// <summary>As the account has it; without one there is nobody to teach.</summary>
    public static long Step => DataAccountPlayer.PlayerBasicInfo?.TutorialStep ?? STEP_COMPLETE;

    /// <summary>What comes next is learnt in the bag, and the way there begins at home.</summary>
    public static bool IsAwaitedAtHome => Step is STEP_EQUIP or STEP_UPGRADE;

    public void AddStep(TutorialStepNew step) => _steps.Add(step);

    public void RemoveStep(TutorialStepNew step) => _steps.Remove(step);

    /// <summary>What this step asks for was done.</summary>
    public void CompleteStep(int step) => Current(step).OrNull()?.CompleteStep();

    /// <param name="tracking">Tells the server what led there.</param>
    public void ChangeStep(int step, bool isSkip = false, int tracking = 0)
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        AccountDataHandler.ChangeTutorialStep(step, isSkip, tracking);
        account.TutorialStep = step;
        TutorialManager.Instance.LetSee();
        StepChanged.Post(step);
    }

    /// <summary>Goes past what the player has done already, wherever that was, and past what he can't do.</summary>
    public void Validate()
    {
        var worn = DataAccountPlayer.PlayerHeroes?.GetPlayerHero(Teacher)?.GetCurrentEquipment((int)EquipmentType.Weapon);
        Pass(STEP_CAMPAIGN11, IsPassed(CampaignConfig.FirstStage));
        Pass(STEP_CAMPAIGN12, IsPassed(SecondStage));
        Pass(STEP_EQUIP, worn?.Rarity >= RarityType.Rare || !ItemHelper.HasEquipableItem(Teacher, EquipmentType.Weapon));
        Pass(STEP_UPGRADE, worn is null or { Level: > 0 } || !HasFood(worn));

        void Pass(int step, bool isDone)
        {
            if (Step == step && isDone) ChangeStep(step + 1);
        }
    }

    private static bool IsPassed(int stage) => DataAccountPlayer.PlayerCampaign?.IsPassStage(stage) == true;

    /// <summary>Something lies in the bag that the fire takes.</summary>
    private static bool HasFood(PlayerEquipment worn) => DataAccountPlayer.PlayerInventory is { } bag
        && (bag.EnhanceCrystal.Count > 0 || bag.Equipments.Exists(piece => piece != worn && !piece.IsLock));

    private TutorialStepNew? Current(int step) => step == Step ? _steps.Find(known => known.Step == step) : null;
}
