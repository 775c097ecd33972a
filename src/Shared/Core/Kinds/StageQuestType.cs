/*
 * Values run from 0 to 12 in declaration order, so the default is WinStage and inserting one
 * renumbers its successors.
 */
namespace Eightfold;

/// <summary>What a star is given for.</summary>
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
