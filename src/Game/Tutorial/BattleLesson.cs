namespace Eightfold;

/// <summary>Table of the battle lessons, in the order in which they are taught.</summary>
public sealed class BattleLessonData : SheetAsset<BattleLessonData>
{
    private List<BattleLesson> _lessons = [];

    public List<BattleLesson> GetLessons(int stageIdOrWave) => _lessons.FindAll(lesson => lesson.StageIdOrWave == stageIdOrWave);

    protected override void LoadData(List<SheetRow> rows) => _lessons = rows.ConvertAll(row => new BattleLesson(row));
}

/// <summary>Teaches one of the hero's controls during a battle.</summary>
public sealed class BattleLesson(SheetRow row)
{
    /// <summary>
    /// Stage of the lesson, as a full stage id, which includes map and difficulty. In the tutorial battle, the index of
    /// a wave instead: −1 before the first one.
    /// </summary>
    public int StageIdOrWave { get; } = row.Int("Stage");

    /// <summary>The control, as named in <see cref="HeroControls"/>.</summary>
    public string Action { get; } = row.String("Action");

    public LessonPhase Phase { get; } = row.Enum("During", LessonPhase.Way);

    /// <summary>How often the player has to use the control to complete the lesson.</summary>
    public int RequiredUses { get; } = row.Int("Times");

    /// <summary>Text key of the explanation.</summary>
    public string ExplanationKey { get; } = row.String("Text");
}

public enum LessonPhase
{
    /// <summary>Between two fights.</summary>
    Way,
    Fight,
}
