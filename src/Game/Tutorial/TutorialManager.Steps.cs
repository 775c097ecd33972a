namespace Eightfold;

/// <summary>
/// The numbered tutorial: each step waits for its condition, then the next one starts. Only accounts that were created
/// with it still have it. New accounts have <see cref="TutorialManagerNew"/>. Developers can start it with <c>./play
/// --scene lessons</c>
/// </summary>
public sealed partial class TutorialManager
{
    private const int LastNumberedStep = 99;
    private const int FirstAtHome = 12;
    private const int FirstWon = 20;
    private const int Finished = 108;

    /// <summary>Frames after which a step is skipped if it can't be completed. Not seconds, so that slow machines get more time.</summary>
    private const int Patience = 60;

    /// <summary>
    /// Frames after which a step is skipped if the player is on another screen. They are more, as the right screen may
    /// still open after an animation.
    /// </summary>
    private const int PatienceElsewhere = 60 * 7;

    private TutorialStep? _told;
    private long _waitsSince;

    /// <summary>The home screen, from the end of its opening animation until it closes.</summary>
    private MainMenuUGUIBase? _home;

    /// <summary>Whether the account has the numbered tutorial.</summary>
    public static bool IsInThisVariant => TutorialManagerNew.Step is >= 0 and <= LastNumberedStep;

    /// <summary>Whether accounts with the numbered tutorial keep it, instead of starting the new one.</summary>
    public static bool IsNumberedKept { get; set; }

    /// <summary>Whether the story dialog on the home screen is running.</summary>
    public static bool IsStoryTold => IsStep(8, 9, 10);

    /// <summary>Number of the current tutorial step.</summary>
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

    /// <summary>Completes a step. Does nothing if it isn't the current one.</summary>
    /// <param name="customNextStepCondition">Whether to continue with the step's alternative successor, if it has one.</param>
    public static void CompleteStep(int step, bool customNextStepCondition = false)
    {
        if (!IsInThisVariant || !IsStep(step) || Instance.Lesson is not { } lesson) return;
        if (step == FirstWon) AnalyticsEvents.TutorialCompletion.Note("true");
        if (lesson.SaveStartStepId > 0) AccountDataHandler.ChangeTutorialStep(lesson.SaveStartStepId, isSkip: false, step);
        Instance.CurrentStep = customNextStepCondition && lesson.CustomNextStepId != 0 ? lesson.CustomNextStepId : step + 1;
    }

    /// <summary>Called after a victory or a defeat.</summary>
    public static void EndFight(bool isWon)
    {
        if (!IsInThisVariant) return;
        Instance.CatchUpWithFight();
        if (isWon) StandUp();
        if (Instance.Lesson?.Ends == LessonEnd.Fight) CompleteStep(Instance.CurrentStep, customNextStepCondition: isWon);
    }

    /// <summary>Completes a step that waits for the hero's revival.</summary>
    public static void StandUp()
    {
        if (IsInThisVariant && Instance.Lesson?.Ends == LessonEnd.Revive) CompleteStep(Instance.CurrentStep, customNextStepCondition: true);
    }

    /// <summary>Resumes the tutorial at the step that was saved in the account.</summary>
    public void LoadLastStep(long saved) =>
        CurrentStep = saved > LastNumberedStep ? 0 : Lessons.ListTutorialStep.Find(lesson => lesson.StartStepId == saved)?.StepId ?? 0;

    /// <summary>Loads the scene in which the current step takes place.</summary>
    public void GoToLesson() => SceneManager.Instance.LoadScene(CurrentStep < FirstAtHome && !IsStoryTold ? NameScene.gameplayTutorial : NameScene.SceneDemo);

    /// <summary>Called by the images that block the screen.</summary>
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

    /// <summary>
    /// Called when the highlighted control was pressed. If it can lead to two screens, the one that opened determines
    /// the next step.
    /// </summary>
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

    /// <summary>
    /// Whether the current step can't be completed: its element is missing, or the player is already on the screen of a
    /// later step.
    /// </summary>
    private bool IsHopeless(TutorialStep lesson, MainMenuUGUIBase panel)
    {
        if (lesson.Way.Length == 0) return false;
        var isHere = panel.WindowType == lesson.Panel;
        if (!isHere && !LeadsOn(panel)) _waitsSince = World.Time.FrameNumber;
        return World.Time.FrameNumber - _waitsSince > (isHere ? Patience : PatienceElsewhere);
    }

    /// <summary>Skips the current step and the following ones that depend on it.</summary>
    private void PassOver(MainMenuUGUIBase panel)
    {
        do CompleteStep(CurrentStep);
        while (Lesson is { Ends: LessonEnd.Pass } or { Way.Length: > 0 } && Lesson.Panel != panel.WindowType && LeadsOn(panel));
    }

    /// <summary>Whether a later step before the next fight takes place on this screen.</summary>
    private bool LeadsOn(MainMenuUGUIBase panel)
    {
        for (var step = CurrentStep + 1; Lessons.GetStepData(step) is { Ends: LessonEnd.Press or LessonEnd.Tap or LessonEnd.Pass }; step++)
            if (Lessons.FindWay(step, panel.WindowType)?.FindTarget(panel).OrNull() is not null)
                return true;
        return false;
    }

    /// <summary>Skips the steps that lead to the next fight, as the player has started it without them.</summary>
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
