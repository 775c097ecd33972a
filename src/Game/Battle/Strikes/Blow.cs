using System.Numerics;

namespace Eightfold;

/// <summary>What a blade covers while it hurts, and how that looks.</summary>
public sealed class Blow : Cue
{
    public Blow() => On = "hit_on";

    /// <summary>The track of the blade.</summary>
    public string Effect { get; set; } = "";

    /// <summary>The part of the figure whose tip it follows; without one it keeps to the ground between the feet.</summary>
    public string From { get; set; } = "";

    /// <summary>Seen from there, looking right.</summary>
    public Vector2 Center { get; set; }

    public Vector2 Size { get; set; }

    public HitWeight Weight { get; set; }

    internal override void Dress(Func<string, int, string> find) => Effect = find(Effect, 1);

    internal override void Do(StrikePlayer strike) => strike.TakeBlade(IsAlong).OrNull()?.Begin(this, strike);
}
