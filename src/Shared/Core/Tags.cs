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
    NeutralAttack,
    HardObject,
    BoundDoor,
    BoundElevator,
}
