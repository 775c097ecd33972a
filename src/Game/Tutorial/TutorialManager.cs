namespace Eightfold;

/// <summary>Takes beginners by the hand: points at what to press, lets nothing else be pressed, and speaks.</summary>
public sealed partial class TutorialManager : SingletonMonoDontDestroy<TutorialManager>
{
    [FromTemplate] private BlockingCanvasHandler BlockingCanvas { get; set; } = null!;

    [FromTemplate] private StoryDialogHandler Dialog { get; set; } = null!;

    public static bool IsAllTutorialCompleted => IsInThisVariant ? IsStep(Finished) : TutorialManagerNew.Step >= TutorialManagerNew.STEP_COMPLETE;

    /// <summary>Whoever falls in the first battles stands up again for nothing.</summary>
    public static bool IsReviveFree => IsInThisVariant ? IsStep(19, 39, 60, 89) : TutorialManagerNew.Step < TutorialManagerNew.STEP_EQUIP;

    /// <summary>The player may go where he likes: back, and out of a battle.</summary>
    public static bool IsEndTutorialLogic => IsStep(Finished) || TutorialManagerNew.Step > TutorialManagerNew.STEP_CAMPAIGN12;

    public bool IsSpeaking => Dialog.IsActive;

    /// <summary>Darkens all but one element; only that one can be pressed.</summary>
    /// <param name="lesson">What is said about it.</param>
    public void ShowFocusPoint(UiTransform element, TutorialStep lesson) => BlockingCanvas.Show(element, lesson);

    /// <summary>Nothing can be pressed, until something is pointed at.</summary>
    public void LockAllInput() => BlockingCanvas.Lock();

    public void HideFocusPoint() => BlockingCanvas.Hide();

    /// <summary>Somebody says something; a press anywhere goes on.</summary>
    public void ShowDialog(int heroId, string textKey) => Dialog.ShowDialog(heroId, textKey);

    /// <summary>The player knows all this.</summary>
    public void CompleteAllStep()
    {
        HideFocusPoint();
        Dialog.CloseDialog();
        TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_COMPLETE, isSkip: true);
    }
}
