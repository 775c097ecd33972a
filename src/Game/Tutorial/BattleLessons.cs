namespace Eightfold;

/// <summary>
/// Teaches in a stage that is new what can be done there, one thing at a time, when there is a use for it. Nobody has to
/// stop for it, and nobody is told what he does already.
/// </summary>
public sealed class BattleLessons : SceneComponent
{
    private const float SecondsOfBlow = 0.4f;

    private readonly Dictionary<string, int> _done = [];
    private List<BattleLesson> _lessons = [];
    private BattleLesson? _shown;
    private float _strikesFor;

    [FromTemplate] private BoardDisplayTutorial Board { get; set; } = null!;

    /// <summary>Shines at the stick, for fingers, until it is used.</summary>
    [FromTemplate] private SceneObject StickFocus { get; set; } = null!;

    /// <summary>Goes on to what belongs to a turn of the first battle.</summary>
    public List<BattleLesson> Teach(int turn)
    {
        var more = GameLoaders.BattleLessons.Get()!.Of(turn);
        _lessons = [.. _lessons, .. more];
        return more;
    }

    /// <summary>All is said: who fights on is let alone.</summary>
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
        // Who has just been called in can't do anything yet, but calling him was something.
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

    /// <summary>Who keeps the key down strikes again and again.</summary>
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

    /// <summary>Who is alone can't call anybody.</summary>
    private static bool IsPossible(ManagerModeBase battle, BattleLesson lesson) =>
        lesson.Action != HeroControls.Switch || battle.UserInGame.CanSwitch;

    /// <summary>Whoever lets his hero fight by himself looks on, and needs no keys until he takes over again.</summary>
    private static bool IsLeftToHero(AutoPlayerController hero, BattleLesson lesson) => lesson.Action switch
    {
        // The other one comes only when he is called.
        HeroControls.Switch => false,
        HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4 => hero.IsAutoSkill,
        _ => hero.IsAutoAttack,
    };
}
