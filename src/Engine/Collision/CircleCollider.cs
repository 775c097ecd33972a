namespace Eightfold.Engine;

/// <summary>A circle; it stays one on a stretched object and takes the larger scale.</summary>
public sealed class CircleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;
}
