using System.Numerics;

namespace Eightfold;

/// <summary>Skill that swoops down on an enemy from any distance, and attacks.</summary>
public sealed class PetDiveSkill : TargetedPetSkill
{
    private const float DiveSeconds = 0.16f;

    /// <summary>Offset from the pet's position to its claws, when it faces right.</summary>
    private static readonly Vector2 ClawOffset = new(0.5f, 0.5f);

    /// <summary>Seconds of wind-up before the dive.</summary>
    public float WindUpSeconds { get; set; } = 0.26f;

    public override void CastSkill()
    {
        base.CastSkill();
        Start(Dive());
    }

    private IEnumerator<Wait> Dive()
    {
        yield return Wait.Seconds(WindUpSeconds);
        if (TargetEnemy is not { } enemy) yield break;
        var from = Body.Position2D;
        for (var time = World.Time.Delta; time < DiveSeconds && enemy != null; time += World.Time.Delta)
        {
            Pet.TurnTo(enemy.Position2D);
            var to = enemy.Middle - ClawOffset * new Vector2(Body.Movement.FacingDirection, 1);
            Body.Teleport(Vector2.Lerp(from, to, time * time / (DiveSeconds * DiveSeconds)));
            yield return Wait.NextFrame;
        }
    }
}
