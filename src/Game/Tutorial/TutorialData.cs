namespace Eightfold;

/// <summary>Table of the tutorial steps: texts, screens and highlighted elements.</summary>
public sealed class TutorialData : SheetAsset<TutorialData>
{
    public List<TutorialStep> Steps { get; private set; } = [];

    /// <summary>Returns the lines of the dialog with which the tutorial resumes at a saved step, in their order.</summary>
    public IEnumerable<TutorialStep> GetDialog(int savedStep) =>
        Steps.Where(step => step.ResumeStepId == savedStep && step.Panel == PanelType.None && step.DialogTextKey.Length > 0);

    public TutorialStep? GetStepData(int stepId) => Steps.Find(step => step.StepId == stepId);

    /// <summary>Returns the data of a step for a screen, with the element to highlight. Null if the player may use the screen freely.</summary>
    public TutorialStep? FindHighlight(int stepId, PanelType panel)
    {
        foreach (var step in Steps)
            if (step.StepId == stepId && step.Panel == panel)
                return step;
        return null;
    }

    protected override void LoadData(List<SheetRow> rows) => Steps = rows.ConvertAll(row => new TutorialStep(row));
}

public sealed class TutorialStep(SheetRow row)
{
    private static readonly List<Control> Controls = [];

    public int StepId { get; } = row.Int(TutorialConstants.TutorialKeyStepId);

    /// <summary>Step that can follow this one instead of the next number. 0 for none.</summary>
    public int AlternativeNextStepId { get; } = row.Int(TutorialConstants.TutorialKeyCustomNextStepId);

    /// <summary>Step number in the account with which the tutorial resumes at this step.</summary>
    public int ResumeStepId { get; } = row.Int(TutorialConstants.TutorialKeyStartStep);

    /// <summary>Step number that is saved in the account when this step is completed. 0 to save nothing.</summary>
    public int SavedStepId { get; } = row.Int(TutorialConstants.TutorialKeySaveStartStep);

    /// <summary>Text key of the dialog line; empty for a step without a dialog.</summary>
    public string DialogTextKey { get; } = row.String(TutorialConstants.TutorialKeyDialogText);

    public int SpeakerHeroId { get; } = row.Int(TutorialConstants.TutorialKeySpeaker);

    /// <summary>Screen on which the step takes place.</summary>
    public PanelType Panel { get; } = row.Enum(TutorialConstants.TutorialKeyPanel, PanelType.None);

    /// <summary>The element to highlight: its object path below the screen, or a name that the screen knows.</summary>
    public string TargetPath { get; } = row.String(TutorialConstants.TutorialKeyWay);

    public LessonCondition Condition { get; } = row.Enum(TutorialConstants.TutorialKeyEnds, LessonCondition.Press);

    /// <summary>Whether the highlight is round.</summary>
    public bool IsRound { get; } = row.Bool(TutorialConstants.TutorialKeyIsRound);

    /// <summary>Returns the element to highlight; null while it is hidden or can't be pressed yet.</summary>
    public UiTransform? FindTarget(MenuPanel panel)
    {
        var target = TargetPath == "back" ? MainMenuCanvas.Instance?.TopBar.OrNull()?.Object.Child("left/backButton")?.Transform as UiTransform
            : panel.OrNull()?.FindTutorialTarget(TargetPath);
        return target.OrNull() is { } found && found.Object.IsActive && (Condition != LessonCondition.Press || CanBePressed(found.Object)) ? found : null;
    }

    /// <summary>
    /// Returns the control to press in an element; null if there is none. Skips controls that are unusable, and tabs
    /// that are already open.
    /// </summary>
    [return: AliveOrNull]
    internal static Control? FindControl(SceneObject target)
    {
        Controls.Clear();
        target.GetAllInChildren(Controls);
        return Controls.Find(static control => control.IsUsable && control.OrNull() is not Toggle { On: true });
    }

    private static bool CanBePressed(SceneObject target) => FindControl(target) != null || Controls.Count == 0;
}

/// <summary>Condition that completes a step of the numbered tutorial.</summary>
public enum LessonCondition
{
    /// <summary>The player presses the highlighted element.</summary>
    Press,

    /// <summary>The player presses anywhere, to close a dialog or an explanation.</summary>
    Tap,

    /// <summary>None: the step is completed at once.</summary>
    Pass,

    /// <summary>The home screen has finished its opening animation.</summary>
    Home,

    /// <summary>A stage ends. After a victory, <see cref="TutorialStep.AlternativeNextStepId"/> follows.</summary>
    Fight,

    /// <summary>The hero is revived, or the player wins a stage.</summary>
    Revive,

    /// <summary>The tutorial battle completes the step itself.</summary>
    Battle,

    /// <summary>Never: the tutorial is finished.</summary>
    Never,
}

/// <summary>Name of the tutorial table, and its columns.</summary>
public static class TutorialConstants
{
    public const string TutorialName = "tutorial_begin";
    public const string TutorialKeyStepId = "StepId";
    public const string TutorialKeyCustomNextStepId = "CustomNextStepId";
    public const string TutorialKeySaveStartStep = "SaveStartStep";
    public const string TutorialKeyStartStep = "StartStep";
    public const string TutorialKeyDialogText = "DialogText";
    public const string TutorialKeySpeaker = "Speaker";
    public const string TutorialKeyPanel = "Panel";
    public const string TutorialKeyWay = "Way";
    public const string TutorialKeyEnds = "Ends";
    public const string TutorialKeyIsRound = "IsRound";
}
