using System.Numerics;

namespace Eightfold;

/// <summary>Where a blow reaches: the collider on its object is on while the blade can hurt.</summary>
public sealed class RangeBlow : SceneComponent
{
    private BoxCollider _reach = null!;
    private bool _hasHit;
    private bool _isPastStop;

    public Color Color { get; set; } = Color.Hex("#FF4D4D");

    /// <summary>What it does to those it meets.</summary>
    public RangeHit Hit { get; private set; } = null!;

    public bool IsLeft => Transform.Right.X < 0;

    public Area Bounds => _reach.Bounds;

    public void Begin(RangeHit hit)
    {
        (Hit, _hasHit, _isPastStop) = (hit, false, false);
        (_reach.Offset, _reach.Size) = (hit.Reach.Center, hit.Reach.Size);
        // Off and on again meets everybody anew.
        _reach.Enabled = false;
        _reach.Enabled = true;
    }

    /// <summary>It met somebody.</summary>
    public void Land(int damage, Vector2 place)
    {
        BattleFx.Instance.Land(Hit.Weight, damage, place, IsLeft, Color);
        _hasHit = true;
        if (_isPastStop) Stop();
    }

    /// <summary>The moment in which a hit is felt; whoever is met later gets one of their own.</summary>
    public void Stop()
    {
        _isPastStop = true;
        if (_hasHit) BattleFx.Instance.Stop(Hit.Weight);
        _hasHit = false;
    }

    public void End() => _reach.Enabled = false;

    protected override void OnCreated() => _reach = Object.Get<BoxCollider>()!;
}
