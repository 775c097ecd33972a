namespace Eightfold;

/// <summary>The tags that colliders are told apart by.</summary>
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
    NeutralAttack,
    HardObject,
    BoundDoor,
    BoundElevator,
}
