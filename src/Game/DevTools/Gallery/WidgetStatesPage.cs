using System.Numerics;

namespace Eightfold;

/// <summary>Base class of gallery pages that show widgets side by side, each in one state with a caption.</summary>
public abstract class WidgetStatesPage : SceneComponent
{
    private static readonly Vector2 TopAnchor = new(0.5f, 1);

    /// <summary>Template for a widget and its caption.</summary>
    [FromTemplate] private Template State { get; set; } = null!;

    protected T Add<T>(Transform row, string caption, string template, string? label = null) where T : SceneComponent
    {
        var state = State.Create(row);
        state.Child("caption")!.Get<Text>()!.Content = caption;
        var shown = World.Assets.Template(template)!.Create(state.Child("place")!.Transform);
        ((UiTransform)shown.Transform).AnchorTo(TopAnchor);
        if (label is not null) shown.GetInChildren<Text>()!.Content = label;
        return shown.Get<T>()!;
    }
}
