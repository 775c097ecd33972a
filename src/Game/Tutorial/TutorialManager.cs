namespace Eightfold;

/// <summary>
/// Takes beginners by the hand: on each screen it points at what leads on, lets nothing else be pressed, and speaks. What
/// it says, and where, stands in <see cref="TutorialData"/>. What comes over a screen is read in peace.
/// </summary>
public sealed partial class TutorialManager : SingletonMonoDontDestroy<TutorialManager>
{
    /// <summary>What has come in that far can be pointed at.</summary>
    private const float Seen = 0.5f;

    /// <summary>What was done is looked at for so long before more is asked.</summary>
    private const float SecondsToSee = 1.2f;

    private double _seenAt;

    [FromTemplate] private BlockingCanvasHandler BlockingCanvas { get; set; } = null!;

    [FromTemplate] private StoryDialogHandler Dialog { get; set; } = null!;

    public static bool IsAllTutorialCompleted => IsInThisVariant ? IsStep(Finished) : TutorialManagerNew.Step >= TutorialManagerNew.STEP_COMPLETE;

    /// <summary>Whoever falls in the first battles stands up again for nothing.</summary>
    public static bool IsReviveFree => IsInThisVariant ? Instance.Lesson?.Ends == LessonEnd.Revive : TutorialManagerNew.Step < TutorialManagerNew.STEP_EQUIP;

    /// <summary>The player may go where he likes: back, and out of a battle.</summary>
    public static bool IsEndTutorialLogic => IsStep(Finished) || TutorialManagerNew.Step > TutorialManagerNew.STEP_CAMPAIGN12;

    public bool IsSpeaking => Dialog.IsActive;

    private static TutorialData Lessons => GameLoaders.TutorialData.Get()!;

    /// <summary>Nothing can be pressed, until something is pointed at.</summary>
    public void LockAllInput() => BlockingCanvas.Lock();

    public void HideFocusPoint() => BlockingCanvas.Hide();

    /// <summary>Something was done: nothing covers for a moment what it has brought.</summary>
    public void LetSee()
    {
        _seenAt = World.Time.RealNow + SecondsToSee;
        HideFocusPoint();
    }

    /// <summary>Somebody says something; a press anywhere goes on.</summary>
    public void ShowDialog(int heroId, string textKey) => Dialog.ShowDialog(heroId, textKey);

    /// <summary>As a press anywhere. False if nobody speaks.</summary>
    public static bool EndLine()
    {
        if (Instance == null || !Instance.IsSpeaking) return false;
        Instance.Dialog.CloseDialog();
        return true;
    }

    /// <summary>The player knows all this.</summary>
    public void CompleteAllStep()
    {
        HideFocusPoint();
        Dialog.CloseDialog();
        if (IsInThisVariant) SkipLessons();
        else TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_COMPLETE, isSkip: true);
    }

    protected override void OnEveryFrame()
    {
        if (IsAllTutorialCompleted) return;
        var panels = MainMenuCanvas.Instance?.ControllerPanel;
        if (IsSomethingGoingOn(panels))
        {
            _waitsSince = World.Time.FrameNumber;
            HideFocusPoint();
            return;
        }
        var panel = panels.OrNull()?.GetCurrentPanel();
        if (IsInThisVariant) FollowLesson(panel);
        else if (!Point((int)TutorialManagerNew.Step, panel)) HideFocusPoint();
    }

    /// <summary>What has been won is seen first, and what the server is asked for comes soon.</summary>
    private bool IsSomethingGoingOn(PanelUGUIControl? panels) =>
        World.Time.RealNow < _seenAt
            || PopupManager_uGUI.Instance.MustWaitAnim
            || PopupManager_uGUI.Instance.HaveAnyQueuePopup()
            || panels.OrNull()?.IsWaiting == true;

    /// <summary>False where a step has nothing to point at: there the player may look around.</summary>
    private bool Point(int step, MainMenuUGUIBase? panel)
    {
        if (panel.OrNull() is not { } here || Lessons.FindWay(step, here.WindowType) is not { } lesson || lesson.FindTarget(here).OrNull() is not { } target)
            return false;
        if (target.Alpha < Seen) HideFocusPoint();
        else BlockingCanvas.Show(target, lesson, here.Object);
        return true;
    }
}
