namespace Eightfold;

/// <summary>Row with a label and a value.</summary>
public sealed class LabeledValueRow : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    public string Value { set => Content.Value = value; }

    public static LabeledValueRow Add(SceneObject list, string label, string value)
    {
        var line = World.Assets.Template("ui/developer/boot_line")!.Create(list.Transform).Get<LabeledValueRow>()!;
        line.Label.Value = label;
        line.Value = value;
        return line;
    }
}
