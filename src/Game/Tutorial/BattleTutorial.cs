namespace Eightfold;

/// <summary>
/// Teaches the controls during a new stage, one at a time, when each of them is useful. The battle continues meanwhile,
/// and controls that the player already uses are skipped.
/// </summary>
public sealed class BattleTutorial : SceneComponent
{
    /// <summary>Seconds for which the attack key has to be held to count as another attack.</summary>
    private const float HeldAttackIntervalSeconds = 0.4f;

    private readonly Dictionary<string, int> _useCounts = [];
    private List<BattleLesson> _lessons = [];
    private BattleLesson? _currentLesson;
    private float _attackHeldSeconds;

    [FromTemplate] private LessonPanel Board { get; set; } = null!;

    /// <summary>Highlights the on-screen stick until the player uses it.</summary>
    [FromTemplate] private SceneObject StickFocus { get; set; } = null!;

    /// <summary>Adds the lessons of a wave in the tutorial battle, and returns them.</summary>
    public List<BattleLesson> AddLessons(int waveIndex)
    {
        var added = GameAssetPaths.BattleLessons.Get()!.GetLessons(waveIndex);
        _lessons = [.. _lessons, .. added];
        return added;
    }

    /// <summary>Marks all lessons as completed.</summary>
    public void CompleteAll()
    {
        foreach (var lesson in _lessons) _useCounts[lesson.Action] = lesson.RequiredUses;
    }

    protected override void OnFirstFrame()
    {
        var fullStageId = BattleParameters.Instance.FullStageId;
        if (ManagerModeBase.Instance is not ManagerTutorialMode && DataAccountPlayer.PlayerCampaign?.HasClearedStage(fullStageId) == false)
            _lessons = GameAssetPaths.BattleLessons.Get()!.GetLessons(fullStageId);
    }

    protected override void OnEveryFrame()
    {
        if (_lessons.Count == 0 || ManagerModeBase.Instance is not { } battle) return;
        var hero = battle.PlayerTeam.CurrentHero;
        var canLearn = !battle.IsFightInactive && hero.Object.IsActive && hero.State.IsControlled && !hero.Statuses.Has(UnitStatus.InputBlocked)
            && !GameApp.IsPaused;
        // During a switch, the new hero can't act yet, but the switch itself has to be counted.
        if (canLearn || battle.HeroSwitch.IsSwitching) CountUses(battle);
        if (canLearn) ChooseLesson(battle);
        Board.Show(canLearn || GameApp.IsPaused ? _currentLesson : null);
    }

    private void CountUses(ManagerModeBase battle)
    {
        var isRepeatedAttack = IsRepeatedAttack();
        foreach (var lesson in _lessons)
            if (lesson.Action switch
            {
                // In the air or when hit, pressing the key doesn't switch heroes.
                HeroControls.Switch => battle.HeroSwitch.IsSwitching,
                HeroControls.Attack => World.Input[lesson.Action].WentDown || isRepeatedAttack,
                _ => World.Input[lesson.Action].WentDown,
            })
                _useCounts[lesson.Action] = _useCounts.GetValueOrDefault(lesson.Action) + 1;
    }

    /// <summary>Whether a held attack key counts as one more attack.</summary>
    private bool IsRepeatedAttack()
    {
        _attackHeldSeconds = World.Input[HeroControls.Attack].IsHeld ? _attackHeldSeconds + World.Time.Delta : 0;
        if (_attackHeldSeconds < HeldAttackIntervalSeconds) return false;
        _attackHeldSeconds = 0;
        return true;
    }

    private void ChooseLesson(ManagerModeBase battle)
    {
        var phase = battle.AreEnteredArenasCleared ? LessonPhase.Way : LessonPhase.Fight;
        var autoPlay = battle.PlayerTeam.CurrentHero.AutoPlay;
        BattleLesson? next = null;
        foreach (var lesson in _lessons)
            if (next is null && lesson.Phase == phase && !IsCompleted(lesson) && IsPossible(battle, lesson) && !IsDoneByAutoPlay(autoPlay, lesson))
                next = lesson;
        if (next == _currentLesson) return;
        if (_currentLesson is not null && IsCompleted(_currentLesson)) SoundManager.Instance.PlaySound(SoundType.TutorialComplete);
        _currentLesson = next;
        StickFocus.ActiveSelf = next?.Action == HeroControls.Horizontal;
    }

    private bool IsCompleted(BattleLesson lesson) => _useCounts.GetValueOrDefault(lesson.Action) >= lesson.RequiredUses;

    /// <summary>Whether the control can be used now: switching needs a second hero who is alive.</summary>
    private static bool IsPossible(ManagerModeBase battle, BattleLesson lesson) =>
        lesson.Action != HeroControls.Switch || battle.PlayerTeam.CanSwitch;

    /// <summary>Whether auto-play performs this action. The lesson then waits until the player takes over.</summary>
    private static bool IsDoneByAutoPlay(AutoPlayerController autoPlay, BattleLesson lesson) => lesson.Action switch
    {
        // Auto-play never switches heroes.
        HeroControls.Switch => false,
        HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4 => autoPlay.IsAutoSkill,
        _ => autoPlay.IsAutoAttack,
    };
}
