using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shows part of a larger content, which is dragged, wheeled or thrown through it.</summary>
public sealed class ScrollView : SceneComponent
{
    public UiTransform? Content { get; set; }

    /// <summary>How far it is scrolled from the upper left corner, in units.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Brings a child of the content into view.</summary>
    public void ScrollTo(UiTransform child, float seconds = 0) { }
}
