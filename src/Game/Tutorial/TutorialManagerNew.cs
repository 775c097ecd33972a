namespace Eightfold;

/// <summary>
/// Progress in the tutorial for new accounts. Each step is a component in the scene in which it takes place, and exists
/// only there.
/// </summary>
public sealed class TutorialManagerNew : PersistentSingleton<TutorialManagerNew>
{
    /// <summary>Win the first stage.</summary>
    public const int FirstStageStep = 1000;

    /// <summary>Win the second stage.</summary>
    public const int SecondStageStep = 1001;

    /// <summary>Equip a weapon.</summary>
    public const int EquipStep = 1002;

    /// <summary>Enhance the weapon.</summary>
    public const int EnhanceStep = 1003;

    /// <summary>Start another stage of the campaign.</summary>
    public const int NextStageStep = 1004;

    public const int CompletedStep = PlayerBasicInfo.CompletedTutorialStep;

    internal const int SecondStageId = 110102;

    private const int TutorialHeroId = 0;

    /// <summary>Posted with the number of the step that begins.</summary>
    public static readonly Signal<int> StepChanged = new();

    private readonly List<SceneTutorialStep> _steps = [];

    /// <summary>Current step of the account. Without an account, the tutorial counts as completed.</summary>
    public static long CurrentStep => DataAccountPlayer.PlayerBasicInfo?.TutorialStep ?? CompletedStep;

    /// <summary>Whether the current step takes place in the bag, which the player opens from the home screen.</summary>
    public static bool IsStepInBag => CurrentStep is EquipStep or EnhanceStep;

    public void AddStep(SceneTutorialStep step) => _steps.Add(step);

    public void RemoveStep(SceneTutorialStep step) => _steps.Remove(step);

    /// <summary>Completes a step if it is the current one.</summary>
    public void CompleteStep(int stepNumber) => FindCurrentStep(stepNumber).OrNull()?.CompleteStep();

    /// <param name="trackingId">Analytics id of the completed step, for the server.</param>
    public void ChangeStep(int stepNumber, bool isSkip = false, int trackingId = 0)
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        AccountDataHandler.ReportTutorialStep(stepNumber, isSkip, trackingId);
        account.TutorialStep = stepNumber;
        TutorialManager.Instance.PauseHighlight();
        StepChanged.Post(stepNumber);
    }

    /// <summary>Skips steps that the player has already completed or can't complete.</summary>
    public void SkipImpossibleSteps()
    {
        var weapon = DataAccountPlayer.PlayerHeroes?.GetPlayerHero(TutorialHeroId)?.GetCurrentEquipment((int)EquipmentType.Weapon);
        SkipIf(FirstStageStep, IsPassed(CampaignConfig.FirstStageId));
        SkipIf(SecondStageStep, IsPassed(SecondStageId));
        SkipIf(EquipStep, weapon?.Rarity >= RarityType.Rare || !ItemHelper.HasEquipableItem(TutorialHeroId, EquipmentType.Weapon));
        SkipIf(EnhanceStep, weapon is null or { Level: > 0 } || !CanEnhance(weapon));

        void SkipIf(int stepNumber, bool isDone)
        {
            if (CurrentStep == stepNumber && isDone) ChangeStep(stepNumber + 1);
        }
    }

    private static bool IsPassed(int stageId) => DataAccountPlayer.PlayerCampaign?.HasClearedStage(stageId) == true;

    /// <summary>Whether the player has the gold to enhance the weapon, and anything in the bag that can be used up for it.</summary>
    private static bool CanEnhance(EquipmentPiece weapon) => DataAccountPlayer.PlayerInventory is { } bag
        && (bag.EnhanceCrystals.Count > 0 || bag.Equipments.Exists(item => item != weapon && !item.IsLocked))
        && ResourcesUtil.Instance.CanAfford(DataAccountPlayer.Rules.Get(AssetPaths.ItemEnhanceData).GetCost(weapon.Rarity));

    private SceneTutorialStep? FindCurrentStep(int stepNumber) =>
        stepNumber == CurrentStep ? _steps.Find(candidate => candidate.StepNumber == stepNumber) : null;
}
