using System.Numerics;

namespace Eightfold;

/// <summary>Spawns a random one of several effects on the ground below the unit, never the same one twice in a row.</summary>
public sealed class Pattern : Cue
{
    private int _last = -1;

    public List<string> Effects { get; } = [];

    protected internal override void Do(StrikePlayer strike)
    {
        var next = RandNumber.Random(0, _last < 0 ? Effects.Count : Effects.Count - 1);
        _last = next >= _last && _last >= 0 ? next + 1 : next;
        var place = strike.Unit.Position2D;
        if (Terrain.FindGround(place, out var ground, platforms: false)) place = ground.Point;
        strike.Arm(BattleFx.Instance.Play(Effects[_last], place, color: strike.Unit.Color), Part);
    }
}
