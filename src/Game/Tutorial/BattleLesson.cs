namespace Eightfold;

/// <summary>What the boards of the first battles teach, in this order.</summary>
public sealed class BattleLessonData : SheetAsset<BattleLessonData>
{
    private List<BattleLesson> _lessons = [];

    public List<BattleLesson> Of(int fullStageId) => _lessons.FindAll(lesson => lesson.Stage == fullStageId);

    protected override void LoadData(List<SheetRow> rows) => _lessons = rows.ConvertAll(row => new BattleLesson(row));
}

/// <summary>Something to do with the hero, and when there is a use for it.</summary>
public sealed class BattleLesson(SheetRow row)
{
    /// <summary>Below 100, a turn of the first battle of the numbered lessons.</summary>
    public int Stage { get; } = row.Int("Stage");

    /// <summary>As <see cref="HeroControls"/> name it.</summary>
    public string Action { get; } = row.String("Action");

    public LessonPlace During { get; } = row.Enum("During", LessonPlace.Way);

    /// <summary>How often it has to be done until it is known.</summary>
    public int Times { get; } = row.Int("Times");

    /// <summary>A text key: what the hero says about it.</summary>
    public string Text { get; } = row.String("Text");
}

public enum LessonPlace
{
    /// <summary>On the way from one fight to the next.</summary>
    Way,
    Fight,
}
