using System.Numerics;

namespace Eightfold;

/// <summary>Swoops down on an enemy from any position, and attacks.</summary>
public sealed class PetDive : PetHunt
{
    private const float Falls = 0.16f;

    /// <summary>Offset from the pet's position to its claws.</summary>
    private static readonly Vector2 Claws = new(0.5f, 0.5f);

    /// <summary>Seconds of wind-up before the dive.</summary>
    public float DrawsBack { get; set; } = 0.26f;

    public override void CastSkill()
    {
        base.CastSkill();
        Start(Fall());
    }

    private IEnumerator<Wait> Fall()
    {
        yield return Wait.Seconds(DrawsBack);
        if (Prey is not { } prey) yield break;
        var from = Body.Position2D;
        for (var time = World.Time.Delta; time < Falls && prey != null; time += World.Time.Delta)
        {
            Pet.FaceTarget(prey.Position2D);
            var to = prey.Middle - Claws * new Vector2(Body.Movement.DirX, 1);
            Body.Place(Vector2.Lerp(from, to, time * time / (Falls * Falls)));
            yield return Wait.NextFrame;
        }
    }
}
