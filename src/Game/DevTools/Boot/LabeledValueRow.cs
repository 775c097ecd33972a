/*
 * Creates a row from a template below a given list object and returns it, so that the caller can
 * change the value later.
 */
namespace Eightfold;

/// <summary>Row with a label and a value.</summary>
public sealed class LabeledValueRow : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Text ValueLabel { get; set; } = null!;

    public string Value { set => ValueLabel.Content = value; }

    public static LabeledValueRow Add(SceneObject list, string label, string value)
    {
        // The template must carry this component at its root.
        var line = World.Assets.Template("ui/developer/boot_line")!.Create(list.Transform).Get<LabeledValueRow>()!;
        line.Label.Content = label;
        line.Value = value;
        return line;
    }
}
