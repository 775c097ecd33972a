namespace Eightfold;

/// <summary>Objectives that earn a star in a stage.</summary>
public enum StageQuestType
{
    WinStage,

    /// <summary>Win within a time limit.</summary>
    WinLimitedTime,
    DestroyHiddenBox,
    KillEnemyBySkill,
    KillEnemyByDashAttack,
    UseDoubleJump,

    /// <summary>Win with at least a percentage of health left.</summary>
    CompleteGreaterHealth,

    /// <summary>Never drop below a percentage of health.</summary>
    HealthNeverBelow,

    /// <summary>Kill a number of enemies in one streak.</summary>
    KillEnemyConsecutive,

    /// <summary>Reach a number of hits in one combo.</summary>
    GainComboHit,

    /// <summary>Take fewer hits than a number.</summary>
    TakeHitNotExceed,
    UseSkill,

    /// <summary>Have a certain hero in the team.</summary>
    UseHero,
}
