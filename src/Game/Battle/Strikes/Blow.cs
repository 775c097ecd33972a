using System.Numerics;

namespace Eightfold;

/// <summary>What a blade covers while it hurts, and how that looks.</summary>
public sealed class Blow : Cue
{
    private MeleeController? _blade;

    public Blow() => (On, Until) = ("hit_on", "hit_off");

    /// <summary>The track of the blade.</summary>
    public string Effect { get; set; } = "";

    /// <summary>The part of the figure whose tip it follows; without one it keeps to the ground between the feet.</summary>
    public string From { get; set; } = "";

    /// <summary>Seen from there, looking right.</summary>
    public Vector2 Center { get; set; }

    public Vector2 Size { get; set; }

    public HitWeight Weight { get; set; }

    protected internal override void Dress(Func<string, int, string> find) => Effect = find(Effect, 1);

    protected internal override void Do(StrikePlayer strike)
    {
        _blade = strike.TakeBlade(IsAlong);
        _blade.OrNull()?.Begin(this, strike);
    }

    protected internal override void End(StrikePlayer strike)
    {
        _blade.OrNull()?.End();
        _blade = null;
    }
}
