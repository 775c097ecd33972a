namespace Eightfold;

/// <summary>
/// Guides new players: highlights the control to press on each screen, blocks all others, and shows dialogs. The steps
/// are defined in <see cref="TutorialData"/>. While popups are open, nothing is highlighted.
/// </summary>
public sealed partial class TutorialManager : PersistentSingleton<TutorialManager>
{
    /// <summary>Minimum opacity of a highlighted element, as it may still be fading in.</summary>
    private const float MinTargetAlpha = 0.5f;

    /// <summary>Delay after a completed step, in which the player can see the result.</summary>
    private const float ResultViewSeconds = 1.2f;

    private double _highlightResumeTime;

    [FromTemplate] private TutorialOverlay BlockingCanvas { get; set; } = null!;

    [FromTemplate] private DialogLinePanel Dialog { get; set; } = null!;

    public static bool IsCompleted => HasNumberedTutorial ? IsStep(FinishedStep) : TutorialManagerNew.CurrentStep >= TutorialManagerNew.CompletedStep;

    /// <summary>Whether revivals are free, as in the first battles.</summary>
    public static bool AreRevivalsFree =>
        HasNumberedTutorial ? Instance.StepData?.Condition == LessonCondition.Revive : TutorialManagerNew.CurrentStep < TutorialManagerNew.EquipStep;

    /// <summary>Whether the player may leave screens and battles.</summary>
    public static bool CanLeaveScreens => IsStep(FinishedStep) || TutorialManagerNew.CurrentStep > TutorialManagerNew.SecondStageStep;

    public bool IsSpeaking => Dialog.IsOpen;

    private static TutorialData Data => GameAssetPaths.TutorialData.Get()!;

    /// <summary>Blocks all input until an element is highlighted.</summary>
    public void LockAllInput() => BlockingCanvas.BlockAll();

    public void HideHighlight() => BlockingCanvas.Hide();

    /// <summary>Hides the highlight for a moment, so that the player can see the result of a step.</summary>
    public void PauseHighlight()
    {
        _highlightResumeTime = World.Time.UnscaledNow + ResultViewSeconds;
        HideHighlight();
    }

    /// <summary>Shows a dialog line until the player presses anywhere.</summary>
    public void ShowDialog(int heroId, string textKey) => Dialog.ShowDialog(heroId, textKey);

    /// <summary>Closes the current dialog line. Returns false if there is none.</summary>
    public static bool CloseDialogLine()
    {
        if (Instance == null || !Instance.IsSpeaking) return false;
        Instance.Dialog.CloseDialog();
        return true;
    }

    /// <summary>Skips the tutorial. The numbered one has two parts, which are skipped one by one.</summary>
    public void CompleteAllStep()
    {
        HideHighlight();
        Dialog.CloseDialog();
        if (HasNumberedTutorial) SkipNumberedPart();
        else TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.CompletedStep, isSkip: true);
    }

    protected override void OnEveryFrame()
    {
        if (IsCompleted) return;
        var panels = MainMenuCanvas.Instance?.Panels;
        if (MustWait(panels))
        {
            _waitStartFrame = World.Time.FrameNumber;
            HideHighlight();
            return;
        }
        var panel = panels.OrNull()?.GetCurrentPanel();
        if (HasNumberedTutorial) UpdateNumberedTutorial(panel);
        else if (!HighlightTarget((int)TutorialManagerNew.CurrentStep, panel)) HideHighlight();
    }

    /// <summary>Whether the tutorial has to wait for a popup, an animation or a response from the server.</summary>
    private bool MustWait(PanelManager? panels) =>
        World.Time.UnscaledNow < _highlightResumeTime
            || PopupManager.Instance.IsInputLocked
            || PopupManager.Instance.HasQueuedPopups()
            || panels.OrNull()?.IsBlockedByRequest == true;

    /// <summary>Highlights the element of a step. Returns false if the step has none on this screen.</summary>
    private bool HighlightTarget(int stepId, MenuPanel? panel)
    {
        if (panel.OrNull() is not { } currentPanel || Data.FindHighlight(stepId, currentPanel.WindowType) is not { } stepData
            || stepData.FindTarget(currentPanel).OrNull() is not { } target)
            return false;
        if (target.Alpha < MinTargetAlpha) HideHighlight();
        else BlockingCanvas.Show(target, stepData, currentPanel.Object);
        return true;
    }
}
