namespace Eightfold;

/// <summary>Remembers that somebody to fight came near. Who asks also forgets it.</summary>
public sealed class EnemyTrigger : SceneComponent
{
    public bool IsTriggerEnemy { get; set; }

    protected override void OnContactBegin(Collider other) => IsTriggerEnemy |= other.Unit() switch
    {
        PlayerController hero => hero.IsHeroAI,
        EnemyController enemy => IsReady(enemy),
        _ => false,
    };

    private static bool IsReady(EnemyController enemy) => !enemy.State.IsDead && !enemy.SpineController.IsAnimAppear;
}
