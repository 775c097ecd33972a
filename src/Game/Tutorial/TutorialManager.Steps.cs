namespace Eightfold;

/// <summary>
/// The numbered lessons: each waits for what it asks for, then the next begins. Only accounts that were begun with them have
/// them; new ones learn by <see cref="TutorialManagerNew"/>. Developers can try them: <c>./play --scene lessons</c>
/// </summary>
public sealed partial class TutorialManager
{
    private const int LastNumberedStep = 99;
    private const int FirstAtHome = 12;
    private const int FirstWon = 20;
    private const int Finished = 108;

    /// <summary>What can't be done isn't waited for any longer. In frames: who has a slow machine waits longer.</summary>
    private const int Patience = 60;

    /// <summary>It may still be on its way: a chest takes its time.</summary>
    private const int PatienceElsewhere = 60 * 7;

    private TutorialStep? _told;
    private long _waitsSince;

    /// <summary>The home screen, from when it has come in until it is left.</summary>
    private MainMenuUGUIBase? _home;

    /// <summary>The account is still among the numbered lessons.</summary>
    public static bool IsInThisVariant => TutorialManagerNew.Step is >= 0 and <= LastNumberedStep;

    /// <summary>Who has a numbered lesson to go on with keeps it, instead of beginning with the new ones.</summary>
    public static bool IsNumberedKept { get; set; }

    /// <summary>Somebody tells how it all began.</summary>
    public static bool IsStoryTold => IsStep(8, 9, 10);

    /// <summary>The lesson that runs, or is awaited.</summary>
    public int CurrentStep
    {
        get;
        set
        {
            (field, _told, _waitsSince) = (value, null, World.Time.FrameNumber);
            HideFocusPoint();
        }
    }

    internal TutorialStep? Lesson => Lessons.GetStepData(CurrentStep);

    public static bool IsStep(params ReadOnlySpan<int> steps) => Instance != null && steps.Contains(Instance.CurrentStep);

    /// <summary>What this lesson asks for was done; at any other time it means nothing.</summary>
    /// <param name="customNextStepCondition">On to the other successor, if the lesson has one.</param>
    public static void CompleteStep(int step, bool customNextStepCondition = false)
    {
        if (!IsInThisVariant || !IsStep(step) || Instance.Lesson is not { } lesson) return;
        if (step == FirstWon) AnalyticsEvents.TutorialCompletion.Note("true");
        if (lesson.SaveStartStepId > 0) AccountDataHandler.ChangeTutorialStep(lesson.SaveStartStepId, isSkip: false, step);
        Instance.CurrentStep = customNextStepCondition && lesson.CustomNextStepId != 0 ? lesson.CustomNextStepId : step + 1;
    }

    /// <summary>A stage was won, or the heroes have fallen in it.</summary>
    public static void EndFight(bool isWon)
    {
        if (!IsInThisVariant) return;
        Instance.CatchUpWithFight();
        if (isWon) StandUp();
        if (Instance.Lesson?.Ends == LessonEnd.Fight) CompleteStep(Instance.CurrentStep, customNextStepCondition: isWon);
    }

    /// <summary>The fight goes on.</summary>
    public static void StandUp()
    {
        if (IsInThisVariant && Instance.Lesson?.Ends == LessonEnd.Revive) CompleteStep(Instance.CurrentStep, customNextStepCondition: true);
    }

    /// <summary>Back to the lesson from which the account goes on.</summary>
    public void LoadLastStep(long saved) =>
        CurrentStep = saved > LastNumberedStep ? 0 : Lessons.ListTutorialStep.Find(lesson => lesson.StartStepId == saved)?.StepId ?? 0;

    /// <summary>To where the account's lesson takes place.</summary>
    public void GoToLesson() => SceneManager.Instance.LoadScene(CurrentStep < FirstAtHome && !IsStoryTold ? NameScene.gameplayTutorial : NameScene.SceneDemo);

    /// <summary>Called by whatever covers the screen.</summary>
    public void OnTouchAnyWhereOnScreen()
    {
        if (IsInThisVariant && Lesson is { Ends: LessonEnd.Tap }) CompleteStep(CurrentStep);
        else SoundManager.Instance.PlayAudioSE(TypeSoundSE.TutorialClickOutSide);
    }

    protected override void OnCreated()
    {
        BlockingCanvas.Pressed = OnPress;
        BattleSignals.StageWon.Listen(this, static () => EndFight(isWon: true));
        MenuSignals.HomeScreenCameIn.Listen(this, home => _home = home);
    }

    /// <summary>What was pointed at was pressed. Where that leads to two places, the one that opened counts.</summary>
    private void OnPress()
    {
        if (!IsInThisVariant || Lesson is not { Ends: LessonEnd.Press } lesson) return;
        var other = Lessons.GetStepData(lesson.CustomNextStepId);
        CompleteStep(CurrentStep, Lessons.GetStepData(CurrentStep + 1) is null
            || other is { Panel: not MainMenuPanelType.None } && other.Panel == MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow);
    }

    private void FollowLesson(MainMenuUGUIBase? panel)
    {
        if (Lesson is not { } lesson) return;
        if (_home.OrNull()?.Object.IsActive != true) _home = null;
        if (lesson.Ends == LessonEnd.Home && _home != null) CompleteStep(CurrentStep);
        else if (Point(CurrentStep, panel)) _waitsSince = World.Time.FrameNumber;
        else if (lesson.Ends == LessonEnd.Home && panel.OrNull()?.WindowType == MainMenuPanelType.MainScreen) LockAllInput();
        else
        {
            HideFocusPoint();
            if (lesson.Ends == LessonEnd.Pass) CompleteStep(CurrentStep);
            else if (panel.OrNull() is { } here && IsHopeless(lesson, here)) PassOver(here);
            else if (lesson.Ends == LessonEnd.Tap && lesson.Way.Length == 0) Tell(lesson, panel);
        }
    }

    private void Tell(TutorialStep lesson, MainMenuUGUIBase? panel)
    {
        if (_told != lesson)
        {
            if (lesson.Panel != MainMenuPanelType.None && panel.OrNull()?.WindowType != lesson.Panel) return;
            _told = lesson;
            ShowDialog(lesson.Speaker, lesson.DialogText);
        }
        else if (!IsSpeaking) CompleteStep(CurrentStep);
    }

    /// <summary>What it points at isn't on its screen, or the player is already where a later one begins.</summary>
    private bool IsHopeless(TutorialStep lesson, MainMenuUGUIBase panel)
    {
        if (lesson.Way.Length == 0) return false;
        var isHere = panel.WindowType == lesson.Panel;
        if (!isHere && !LeadsOn(panel)) _waitsSince = World.Time.FrameNumber;
        return World.Time.FrameNumber - _waitsSince > (isHere ? Patience : PatienceElsewhere);
    }

    /// <summary>With it goes what could only have been done after it.</summary>
    private void PassOver(MainMenuUGUIBase panel)
    {
        do CompleteStep(CurrentStep);
        while (Lesson is { Ends: LessonEnd.Pass } or { Way.Length: > 0 } && Lesson.Panel != panel.WindowType && LeadsOn(panel));
    }

    /// <summary>Before the next fight, or way home, there is something to do on this screen.</summary>
    private bool LeadsOn(MainMenuUGUIBase panel)
    {
        for (var step = CurrentStep + 1; Lessons.GetStepData(step) is { Ends: LessonEnd.Press or LessonEnd.Tap or LessonEnd.Pass }; step++)
            if (Lessons.FindWay(step, panel.WindowType)?.FindTarget(panel).OrNull() is not null)
                return true;
        return false;
    }

    /// <summary>Who went into it before he was told needn't be told any more.</summary>
    private void CatchUpWithFight()
    {
        var step = CurrentStep;
        while (Lessons.GetStepData(step) is { Ends: LessonEnd.Press or LessonEnd.Tap or LessonEnd.Pass, SaveStartStepId: 0 }) step++;
        if (step != CurrentStep && Lessons.GetStepData(step) is { Ends: LessonEnd.Fight }) CurrentStep = step;
    }

    private void SkipLessons()
    {
        var isAtHome = CurrentStep >= FirstAtHome;
        var next = Lessons.GetStepData(isAtHome ? Finished : FirstAtHome)!;
        AccountDataHandler.ChangeTutorialStep(next.StartStepId, isSkip: true, next.StepId);
        CurrentStep = next.StepId;
        if (!isAtHome) GoToLesson();
    }
}
