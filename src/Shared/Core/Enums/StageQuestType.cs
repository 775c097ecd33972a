namespace Eightfold;

/// <summary>Objectives that earn a star in a stage.</summary>
public enum StageQuestType
{
    WinStage,
    WinLimitedTime,
    DestroyHiddenBox,
    KillEnemyBySkill,
    KillEnemyByDashAttack,
    UseDoubleJump,
    CompleteGreaterHealth,
    HealthNeverBelow,
    KillEnemyConsecutive,
    GainComboHit,
    TakeHitNotExceed,
    UseSkill,
    UseHero,
}
