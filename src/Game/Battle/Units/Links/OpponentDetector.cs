namespace Eightfold;

/// <summary>Detects opponents that come near. The flag stays set until the code that reads it clears it.</summary>
public sealed class OpponentDetector : SceneComponent
{
    public bool HasDetectedOpponent { get; set; }

    protected override void OnContactBegin(Collider other) => HasDetectedOpponent |= other.Unit() switch
    {
        PlayerController hero => hero.IsBot,
        EnemyController enemy => IsAliveAndSpawned(enemy),
        _ => false,
    };

    private static bool IsAliveAndSpawned(EnemyController enemy) => !enemy.State.IsDead && !enemy.Animator.IsAppearPlaying;
}
