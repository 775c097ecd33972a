namespace Eightfold;

/// <summary>Spawns a random one of several effects on the ground below the unit, never the same one twice in a row.</summary>
public sealed class RandomEffect : AttackAction
{
    private int _lastIndex = -1;

    public List<string> Effects { get; } = [];

    protected internal override void Execute(AttackRunner attack)
    {
        var index = RandNumber.Random(0, _lastIndex < 0 ? Effects.Count : Effects.Count - 1);
        _lastIndex = index >= _lastIndex && _lastIndex >= 0 ? index + 1 : index;
        var position = attack.Unit.Position2D;
        if (Terrain.FindGround(position, out var ground, includePlatforms: false)) position = ground.Point;
        attack.SetDamageOwner(BattleFx.Instance.Play(Effects[_lastIndex], position, color: attack.Unit.Color), DamageIndex);
    }
}
