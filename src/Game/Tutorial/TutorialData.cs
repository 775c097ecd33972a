namespace Eightfold;

/// <summary>What beginners are told, and when.</summary>
public sealed class TutorialData : SheetAsset<TutorialData>
{
    public List<TutorialStep> ListTutorialStep { get; private set; } = [];

    /// <summary>The lines of a saved step, in their order.</summary>
    public IEnumerable<TutorialStep> GetDialog(int savedStep) => ListTutorialStep.Where(step => step.StartStepId == savedStep && step.DialogText.Length > 0);

    public TutorialStep? GetStepData(int stepId) => ListTutorialStep.Find(step => step.StepId == stepId);

    protected override void LoadData(List<SheetRow> rows) => ListTutorialStep = rows.ConvertAll(row => new TutorialStep(row));
}

public sealed class TutorialStep(SheetRow row)
{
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
}
