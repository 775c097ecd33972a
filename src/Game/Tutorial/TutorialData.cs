namespace Eightfold;

/// <summary>What beginners are told, when, and where they are to press.</summary>
public sealed class TutorialData : SheetAsset<TutorialData>
{
    public List<TutorialStep> ListTutorialStep { get; private set; } = [];

    /// <summary>What is said at a saved step before anything is done, in its order.</summary>
    public IEnumerable<TutorialStep> GetDialog(int savedStep) =>
        ListTutorialStep.Where(step => step.StartStepId == savedStep && step.Panel == MainMenuPanelType.None && step.DialogText.Length > 0);

    public TutorialStep? GetStepData(int stepId) => ListTutorialStep.Find(step => step.StepId == stepId);

    /// <summary>Where a step leads on from a screen; null when the player may look around there.</summary>
    public TutorialStep? FindWay(int stepId, MainMenuPanelType panel)
    {
        foreach (var step in ListTutorialStep)
            if (step.StepId == stepId && step.Panel == panel)
                return step;
        return null;
    }

    protected override void LoadData(List<SheetRow> rows) => ListTutorialStep = rows.ConvertAll(row => new TutorialStep(row));
}

public sealed class TutorialStep(SheetRow row)
{
    private static readonly List<Control> Controls = [];

    public int StepId { get; } = row.Int(TutorialConstants.TutorialKeyStepId);

    /// <summary>The step that can follow in place of the next one; 0 for none.</summary>
    public int CustomNextStepId { get; } = row.Int(TutorialConstants.TutorialKeyCustomNextStepId);

    /// <summary>The saved step to which it belongs.</summary>
    public int StartStepId { get; } = row.Int(TutorialConstants.TutorialKeyStartStep);

    /// <summary>What is saved when it is completed; 0 for nothing.</summary>
    public int SaveStartStepId { get; } = row.Int(TutorialConstants.TutorialKeySaveStartStep);

    /// <summary>A text key; empty for a step in which nobody speaks.</summary>
    public string DialogText { get; } = row.String(TutorialConstants.TutorialKeyDialogText);

    /// <summary>The number of a hero.</summary>
    public int Speaker { get; } = row.Int(TutorialConstants.TutorialKeySpeaker);

    /// <summary>The screen on which it happens.</summary>
    public MainMenuPanelType Panel { get; } = row.Enum(TutorialConstants.TutorialKeyPanel, MainMenuPanelType.None);

    /// <summary>What is to be pressed there: the place of an element below its screen, or a word that the screen knows.</summary>
    public string Way { get; } = row.String(TutorialConstants.TutorialKeyWay);

    public LessonEnd Ends { get; } = row.Enum(TutorialConstants.TutorialKeyEnds, LessonEnd.Press);

    /// <summary>The light on it is a circle.</summary>
    public bool IsRound { get; } = row.Bool(TutorialConstants.TutorialKeyIsRound);

    /// <summary>Null while it isn't there: what has yet to come in can't be pointed at.</summary>
    public UiTransform? FindTarget(MainMenuUGUIBase panel)
    {
        var target = Way == "back" ? MainMenuCanvas.Instance?.TopBar.OrNull()?.Object.Child("left/backButton")?.Transform as UiTransform
            : panel.OrNull()?.WayTo(Way);
        return target.OrNull() is { } found && found.Object.IsActive && (Ends != LessonEnd.Press || CanBePressed(found.Object)) ? found : null;
    }

    /// <summary>What is pressed there; null for nothing. Of several, one may lie under the other, and an open tab leads nowhere.</summary>
    [return: AliveOrNull]
    internal static Control? FindControl(SceneObject target)
    {
        Controls.Clear();
        target.GetAllInChildren(Controls);
        return Controls.Find(static control => control.IsUsable && control.OrNull() is not Toggle { On: true });
    }

    private static bool CanBePressed(SceneObject target) => FindControl(target) != null || Controls.Count == 0;
}

/// <summary>What a numbered lesson waits for.</summary>
public enum LessonEnd
{
    /// <summary>What it points at is pressed.</summary>
    Press,

    /// <summary>A press anywhere: something is said or shown.</summary>
    Tap,

    /// <summary>Nothing.</summary>
    Pass,

    /// <summary>The home screen has come in.</summary>
    Home,

    /// <summary>A stage is won.</summary>
    Fight,

    /// <summary>Whoever has fallen stands up, or comes back and wins.</summary>
    Revive,

    /// <summary>The first battle says when.</summary>
    Battle,

    /// <summary>There is nothing more to learn.</summary>
    Never,
}

/// <summary>The table of the tutorial and its columns.</summary>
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
