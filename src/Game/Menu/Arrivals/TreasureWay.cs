using System.Numerics;

namespace Eightfold;

/// <summary>Line between two places on the treasure map. Its colour shows whether the player has dug at the first one.</summary>
public sealed class TreasureWay : SceneComponent
{
    public Color Gone { get; set; }

    public Color Ahead { get; set; }

    [FromTemplate] private Image Ink { get; set; } = null!;

    internal void Show(Vector2 from, Vector2 to, bool isGone)
    {
        var way = to - from;
        Rect.AnchoredPosition = from;
        Rect.Size = Rect.Size with { X = way.Length() };
        Transform.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        Ink.Color = isGone ? Gone : Ahead;
    }
}
