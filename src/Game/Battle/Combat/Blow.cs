using System.Numerics;

namespace Eightfold;

/// <summary>What a blade covers while it hurts, and how that looks.</summary>
public sealed class Blow
{
    /// <summary>The track of the blade.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Seen from the ground between the feet, looking right.</summary>
    public Vector2 Center { get; set; }

    public Vector2 Size { get; set; }

    public HitWeight Weight { get; set; }
}
