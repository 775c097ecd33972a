namespace Eightfold;

/// <summary>Tags of colliders.</summary>
public enum Tags
{
    PlayerAttack,
    FullAttack,
    EnemyAttack,
    DragAndDropRoot,
    Bullet,
    Obstacle,
    ground,
    Block,
    Buff,
    DeBuff,
    Enemy,
    PetAttack,
    Pet,
    TutorialFirstEnemy,
    Coin,
    PlayerKick,
    BulletBust,
    BulletSlow,
    Player,

    /// <summary>Attack that hits all enemies, including allies of the attacker.</summary>
    NeutralAttack,

    /// <summary>Obstacle that only shields the units on its own collision layer.</summary>
    HardObject,

    /// <summary>Marks the place where a moving door stops.</summary>
    BoundDoor,

    /// <summary>Marks the place where a moving elevator stops.</summary>
    BoundElevator,
}
