namespace Eightfold;

/// <summary>
/// Skill that fires one or more volleys of projectiles. The first one targets the nearest enemy, and each further one a
/// random enemy.
/// </summary>
public sealed class PetProjectileSkill : TargetedPetSkill
{
    private readonly List<BaseCharacterController> _livingEnemies = [];
    private int _firedVolleyCount;

    public int VolleyCount { get; set; } = 1;

    public override void CastSkill()
    {
        _firedVolleyCount = 1;
        base.CastSkill();
    }

    protected override void OnStepComplete()
    {
        if (_firedVolleyCount++ < VolleyCount && FindRandomEnemy() is { } next)
        {
            SetTarget(next);
            Pet.TurnTo(next.Position2D);
            Play(Step);
        }
        else Finish();
    }

    [return: AliveOrNull]
    private BaseCharacterController? FindRandomEnemy()
    {
        _livingEnemies.Clear();
        Sensor.CollectLiving(_livingEnemies);
        return _livingEnemies.Count == 0 ? null : _livingEnemies[RandNumber.Random(0, _livingEnemies.Count)];
    }
}
