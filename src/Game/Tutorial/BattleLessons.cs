namespace Eightfold;

/// <summary>
/// Teaches the controls during a new stage, one at a time, when each of them is useful. The battle continues meanwhile,
/// and controls that the player already uses are skipped.
/// </summary>
public sealed class BattleLessons : SceneComponent
{
    private const float SecondsOfBlow = 0.4f;

    private readonly Dictionary<string, int> _done = [];
    private List<BattleLesson> _lessons = [];
    private BattleLesson? _shown;
    private float _strikesFor;

    [FromTemplate] private BoardDisplayTutorial Board { get; set; } = null!;

    /// <summary>Highlights the on-screen stick until the player uses it.</summary>
    [FromTemplate] private SceneObject StickFocus { get; set; } = null!;

    /// <summary>Adds the lessons of a wave in the tutorial battle, and returns them.</summary>
    public List<BattleLesson> Teach(int turn)
    {
        var more = GameLoaders.BattleLessons.Get()!.Of(turn);
        _lessons = [.. _lessons, .. more];
        return more;
    }

    /// <summary>Marks all lessons as completed.</summary>
    public void End()
    {
        foreach (var lesson in _lessons) _done[lesson.Action] = lesson.Times;
    }

    protected override void OnFirstFrame()
    {
        var stage = DataSceneManager.Instance.FullStageId;
        if (ManagerModeBase.Instance is not ManagerTutorialMode && DataAccountPlayer.PlayerCampaign?.IsPassStage(stage) == false)
            _lessons = GameLoaders.BattleLessons.Get()!.Of(stage);
    }

    protected override void OnEveryFrame()
    {
        if (_lessons.Count == 0 || ManagerModeBase.Instance is not { } battle) return;
        var hero = battle.UserInGame.CurrentController;
        var canLearn = !battle.IsFinishGame && hero.Object.IsActive && hero.State.IsControl && !hero.Holds.Has(Hold.Deaf) && !GameApp.IsGamePause;
        // During a switch, the new hero can't act yet, but the switch itself has to be counted.
        if (canLearn || battle.SwitchPlayer.IsSwitch) Count();
        if (canLearn) Choose(battle);
        Board.Show(canLearn || GameApp.IsGamePause ? _shown : null);
    }

    private void Count()
    {
        var strikesOn = StrikesOn();
        foreach (var lesson in _lessons)
            if (World.Input[lesson.Action].WentDown || strikesOn && lesson.Action == HeroControls.Attack)
                _done[lesson.Action] = _done.GetValueOrDefault(lesson.Action) + 1;
    }

    /// <summary>Whether a held attack key counts as one more attack.</summary>
    private bool StrikesOn()
    {
        _strikesFor = World.Input[HeroControls.Attack].IsHeld ? _strikesFor + World.Time.Delta : 0;
        if (_strikesFor < SecondsOfBlow) return false;
        _strikesFor = 0;
        return true;
    }

    private void Choose(ManagerModeBase battle)
    {
        var place = battle.IsWayFree ? LessonPlace.Way : LessonPlace.Fight;
        var hero = battle.UserInGame.CurrentController.AutoController;
        BattleLesson? next = null;
        foreach (var lesson in _lessons)
            if (next is null && lesson.During == place && !IsKnown(lesson) && IsPossible(battle, lesson) && !IsLeftToHero(hero, lesson))
                next = lesson;
        if (next == _shown) return;
        if (_shown is not null && IsKnown(_shown)) SoundManager.Instance.PlayAudioSE(TypeSoundSE.TutorialComplete);
        _shown = next;
        StickFocus.ActiveSelf = next?.Action == HeroControls.Horizontal;
    }

    private bool IsKnown(BattleLesson lesson) => _done.GetValueOrDefault(lesson.Action) >= lesson.Times;

    /// <summary>Whether the control can be used now: switching needs a second hero who is alive.</summary>
    private static bool IsPossible(ManagerModeBase battle, BattleLesson lesson) =>
        lesson.Action != HeroControls.Switch || battle.UserInGame.CanSwitch;

    /// <summary>Whether auto-play performs this action. The lesson then waits until the player takes over.</summary>
    private static bool IsLeftToHero(AutoPlayerController hero, BattleLesson lesson) => lesson.Action switch
    {
        // Auto-play never switches heroes.
        HeroControls.Switch => false,
        HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4 => hero.IsAutoSkill,
        _ => hero.IsAutoAttack,
    };
}
