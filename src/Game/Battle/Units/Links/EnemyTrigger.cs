namespace Eightfold;

/// <summary>Remembers that somebody to fight came near. Who asks also forgets it.</summary>
public sealed class EnemyTrigger : SceneComponent
{
    public bool IsTriggerEnemy { get; set; }

    protected override void OnContactBegin(Collider other) => IsTriggerEnemy |= other.Unit() switch
    {
        null => false,
        PlayerController hero => hero.IsHeroAI,
        var enemy => IsReady(enemy),
    };

    private static bool IsReady(BaseCharacterController enemy) => !enemy.State.IsDead && !enemy.SpineController.IsAnimAppear;
}
