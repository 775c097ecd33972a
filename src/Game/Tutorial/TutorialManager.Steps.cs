namespace Eightfold;

/// <summary>
/// The numbered tutorial: each step waits for its condition, then the next one starts. Only accounts that were created
/// with it still have it. New accounts have <see cref="TutorialManagerNew"/>. Developers can start the numbered
/// tutorial with <c>./play --scene lessons</c>.
/// </summary>
public sealed partial class TutorialManager
{
    /// <summary>Highest step that is saved in accounts with the numbered tutorial. The steps of new accounts begin at 1000.</summary>
    private const int MaxSavedNumberedStep = 99;

    private const int FirstHomeStep = 12;
    private const int FirstVictoryStep = 20;
    private const int FinishedStep = 108;

    /// <summary>Frames after which a step is skipped if it can't be completed. Not seconds, so that slow machines get more time.</summary>
    private const int MaxWaitFrames = 60;

    /// <summary>
    /// Frames after which a step is skipped if the player is on another screen. The limit is higher, because the right
    /// screen may still open after an animation.
    /// </summary>
    private const int MaxWaitFramesElsewhere = 60 * 7;

    private TutorialStep? _shownDialogStep;
    private long _waitStartFrame;

    /// <summary>The home screen, from the end of its opening animation until it closes.</summary>
    private MenuPanel? _homeScreen;

    /// <summary>Whether the account has the numbered tutorial.</summary>
    public static bool HasNumberedTutorial => TutorialManagerNew.CurrentStep is >= 0 and <= MaxSavedNumberedStep;

    /// <summary>Whether accounts with the numbered tutorial keep it. Otherwise they start the new one.</summary>
    public static bool KeepsNumberedTutorial { get; set; }

    /// <summary>Whether the story dialog on the home screen is running.</summary>
    public static bool IsStoryRunning => IsStep(8, 9, 10);

    /// <summary>Number of the current tutorial step.</summary>
    public int CurrentStep
    {
        get;
        set
        {
            (field, _shownDialogStep, _waitStartFrame) = (value, null, World.Time.FrameNumber);
            HideHighlight();
        }
    }

    internal TutorialStep? StepData => Data.GetStepData(CurrentStep);

    public static bool IsStep(params ReadOnlySpan<int> stepIds) => Instance != null && stepIds.Contains(Instance.CurrentStep);

    /// <summary>Completes a step. Does nothing if it isn't the current one.</summary>
    /// <param name="usesAlternative">Whether to continue with the step's <see cref="TutorialStep.AlternativeNextStepId"/>, if it has one.</param>
    public static void CompleteStep(int stepId, bool usesAlternative = false)
    {
        if (!HasNumberedTutorial || !IsStep(stepId) || Instance.StepData is not { } stepData) return;
        if (stepId == FirstVictoryStep) AnalyticsEvents.TutorialCompletion.LogEvent("true");
        if (stepData.SavedStepId > 0) AccountDataHandler.ReportTutorialStep(stepData.SavedStepId, isSkip: false, stepId);
        Instance.CurrentStep = usesAlternative && stepData.AlternativeNextStepId != 0 ? stepData.AlternativeNextStepId : stepId + 1;
    }

    /// <summary>Called after a victory or a defeat.</summary>
    public static void OnFightEnded(bool isWon)
    {
        if (!HasNumberedTutorial) return;
        Instance.SkipToFight();
        if (isWon) OnRevived();
        if (Instance.StepData?.Condition == LessonCondition.Fight) CompleteStep(Instance.CurrentStep, usesAlternative: isWon);
    }

    /// <summary>Completes a step that waits for the hero's revival.</summary>
    public static void OnRevived()
    {
        if (HasNumberedTutorial && Instance.StepData?.Condition == LessonCondition.Revive) CompleteStep(Instance.CurrentStep, usesAlternative: true);
    }

    /// <summary>Resumes the tutorial at the step that was saved in the account.</summary>
    public void LoadLastStep(long savedStep) =>
        CurrentStep = savedStep > MaxSavedNumberedStep ? 0 : Data.Steps.Find(stepData => stepData.ResumeStepId == savedStep)?.StepId ?? 0;

    /// <summary>Loads the scene in which the current step takes place.</summary>
    public void LoadStepScene() =>
        SceneManager.Instance.LoadScene(CurrentStep < FirstHomeStep && !IsStoryRunning ? SceneName.gameplayTutorial : SceneName.SceneDemo);

    /// <summary>Called by the images that block the screen.</summary>
    public void OnTouchAnyWhereOnScreen()
    {
        if (HasNumberedTutorial && StepData is { Condition: LessonCondition.Tap }) CompleteStep(CurrentStep);
        else SoundManager.Instance.PlaySound(SoundType.TutorialClickOutSide);
    }

    protected override void OnCreated()
    {
        BlockingCanvas.Pressed = OnTargetPressed;
        BattleSignals.StageWon.Listen(this, static () => OnFightEnded(isWon: true));
        MenuSignals.HomeScreenReady.Listen(this, homeScreen => _homeScreen = homeScreen);
    }

    /// <summary>
    /// Called when the highlighted control was pressed. If it can lead to two screens, the one that opened determines
    /// the next step.
    /// </summary>
    private void OnTargetPressed()
    {
        if (!HasNumberedTutorial || StepData is not { Condition: LessonCondition.Press } stepData) return;
        var alternative = Data.GetStepData(stepData.AlternativeNextStepId);
        CompleteStep(CurrentStep, Data.GetStepData(CurrentStep + 1) is null
            || alternative is { Panel: not PanelType.None } && alternative.Panel == MainMenuCanvas.Instance?.Panels.CurrentPanel);
    }

    private void UpdateNumberedTutorial(MenuPanel? panel)
    {
        if (StepData is not { } stepData) return;
        if (_homeScreen.OrNull()?.Object.IsActive != true) _homeScreen = null;
        if (stepData.Condition == LessonCondition.Home && _homeScreen != null) CompleteStep(CurrentStep);
        else if (HighlightTarget(CurrentStep, panel)) _waitStartFrame = World.Time.FrameNumber;
        else if (stepData.Condition == LessonCondition.Home && panel.OrNull()?.WindowType == PanelType.MainScreen) LockAllInput();
        else
        {
            HideHighlight();
            if (stepData.Condition == LessonCondition.Pass) CompleteStep(CurrentStep);
            else if (panel.OrNull() is { } currentPanel && IsStepBlocked(stepData, currentPanel)) SkipBlockedSteps(currentPanel);
            else if (stepData.Condition == LessonCondition.Tap && stepData.TargetPath.Length == 0) ShowStepDialog(stepData, panel);
        }
    }

    private void ShowStepDialog(TutorialStep stepData, MenuPanel? panel)
    {
        if (_shownDialogStep != stepData)
        {
            if (stepData.Panel != PanelType.None && panel.OrNull()?.WindowType != stepData.Panel) return;
            _shownDialogStep = stepData;
            ShowDialog(stepData.SpeakerHeroId, stepData.DialogTextKey);
        }
        else if (!IsSpeaking) CompleteStep(CurrentStep);
    }

    /// <summary>
    /// Whether the current step can't be completed: its element is missing, or the player is already on the screen of a
    /// later step.
    /// </summary>
    private bool IsStepBlocked(TutorialStep stepData, MenuPanel panel)
    {
        if (stepData.TargetPath.Length == 0) return false;
        var isOnStepPanel = panel.WindowType == stepData.Panel;
        if (!isOnStepPanel && !HasLaterStepOn(panel)) _waitStartFrame = World.Time.FrameNumber;
        return World.Time.FrameNumber - _waitStartFrame > (isOnStepPanel ? MaxWaitFrames : MaxWaitFramesElsewhere);
    }

    /// <summary>Skips the current step and the following ones that depend on it.</summary>
    private void SkipBlockedSteps(MenuPanel panel)
    {
        do CompleteStep(CurrentStep);
        while (StepData is { Condition: LessonCondition.Pass } or { TargetPath.Length: > 0 } && StepData.Panel != panel.WindowType && HasLaterStepOn(panel));
    }

    /// <summary>Whether a later step before the next fight takes place on this screen.</summary>
    private bool HasLaterStepOn(MenuPanel panel)
    {
        for (var stepId = CurrentStep
            + 1; Data.GetStepData(stepId) is { Condition: LessonCondition.Press or LessonCondition.Tap or LessonCondition.Pass }; stepId++)
            if (Data.FindHighlight(stepId, panel.WindowType)?.FindTarget(panel).OrNull() is not null)
                return true;
        return false;
    }

    /// <summary>Skips the steps that lead to the next fight, as the player has started it without them.</summary>
    private void SkipToFight()
    {
        var stepId = CurrentStep;
        while (Data.GetStepData(stepId) is { Condition: LessonCondition.Press or LessonCondition.Tap or LessonCondition.Pass, SavedStepId: 0 }) stepId++;
        if (stepId != CurrentStep && Data.GetStepData(stepId) is { Condition: LessonCondition.Fight }) CurrentStep = stepId;
    }

    private void SkipNumberedPart()
    {
        var isAtHome = CurrentStep >= FirstHomeStep;
        var next = Data.GetStepData(isAtHome ? FinishedStep : FirstHomeStep)!;
        AccountDataHandler.ReportTutorialStep(next.ResumeStepId, isSkip: true, next.StepId);
        CurrentStep = next.StepId;
        if (!isAtHome) LoadStepScene();
    }
}
