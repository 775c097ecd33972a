namespace Eightfold;

/// <summary>What hands do in a battle as short moving pictures: who does what, when, and where he stands then.</summary>
public sealed class LessonClipData : SheetAsset<LessonClipData>
{
    private List<LessonMove> _moves = [];

    /// <summary>In the order in which it happens; empty for what needs no picture.</summary>
    public List<LessonMove> Of(string action) => _moves.FindAll(move => move.Action == action);

    protected override void LoadData(List<SheetRow> rows) => _moves = rows.ConvertAll(row => new LessonMove(row));
}

public sealed class LessonMove(SheetRow row)
{
    /// <summary>What the picture shows, as <see cref="HeroControls"/> name it.</summary>
    public string Action { get; } = row.String("Action");

    /// <summary>Seconds after it has begun.</summary>
    public float At { get; } = row.Float("At");

    public LessonActor Who { get; } = row.Enum("Who", LessonActor.Hero);

    /// <summary>Empty for none: then he only moves.</summary>
    public string Animation { get; } = row.String("Animation");

    /// <summary>Where he gets to, from the middle of the picture.</summary>
    public float X { get; } = row.Float("X");

    /// <summary>Above the ground.</summary>
    public float Y { get; } = row.Float("Y");

    /// <summary>So long he is on his way; 0 to be there at once.</summary>
    public float Seconds { get; } = row.Float("Seconds");
}

public enum LessonActor
{
    Hero,

    /// <summary>Who changes places with him.</summary>
    Friend,
    Enemy,
}
