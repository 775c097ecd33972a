namespace Eightfold;

/// <summary>Table of the animated demonstrations of battle controls.</summary>
public sealed class LessonClipData : SheetAsset<LessonClipData>
{
    private List<LessonClipStep> _steps = [];

    /// <summary>Returns the steps of a control's demonstration in chronological order. Empty if there is no demonstration.</summary>
    public List<LessonClipStep> GetSteps(string action) => _steps.FindAll(step => step.Action == action);

    protected override void LoadData(List<SheetRow> rows) => _steps = rows.ConvertAll(row => new LessonClipStep(row));
}

/// <summary>Step of a demonstration, in which an actor moves or plays an animation.</summary>
public sealed class LessonClipStep(SheetRow row)
{
    /// <summary>The demonstrated control, as named in <see cref="HeroControls"/>.</summary>
    public string Action { get; } = row.String("Action");

    /// <summary>Start time of the step, in seconds from the beginning of the demonstration.</summary>
    public float StartSeconds { get; } = row.Float("At");

    public LessonActor Actor { get; } = row.Enum("Who", LessonActor.Hero);

    /// <summary>Animation that the actor plays; empty if the actor only moves.</summary>
    public string Animation { get; } = row.String("Animation");

    /// <summary>Horizontal target position, relative to the centre of the image.</summary>
    public float X { get; } = row.Float("X");

    /// <summary>Target height above the ground.</summary>
    public float Y { get; } = row.Float("Y");

    /// <summary>Duration of the movement. 0 moves the actor to the target position at once.</summary>
    public float MoveSeconds { get; } = row.Float("Seconds");
}

public enum LessonActor
{
    Hero,

    /// <summary>The player's second hero, for the demonstration of the switch.</summary>
    Friend,
    Enemy,
}
