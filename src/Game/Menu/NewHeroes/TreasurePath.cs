using System.Numerics;

namespace Eightfold;

/// <summary>Line between two places on the treasure map. Its colour shows whether the player has dug at the first one.</summary>
public sealed class TreasurePath : SceneComponent
{
    public Color DugColor { get; set; }

    public Color UndugColor { get; set; }

    [FromTemplate] private Image Line { get; set; } = null!;

    internal void Show(Vector2 from, Vector2 to, bool isDug)
    {
        var offset = to - from;
        Rect.AnchoredPosition = from;
        Rect.Size = Rect.Size with { X = offset.Length() };
        Transform.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
        Line.Color = isDug ? DugColor : UndugColor;
    }
}
