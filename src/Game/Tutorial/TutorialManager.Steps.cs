using static Eightfold.MainMenuPanelType;

namespace Eightfold;

/// <summary>
/// The numbered lessons: each waits for what it asks for, then the next begins. Only accounts that were begun with them have
/// them; new ones learn by <see cref="TutorialManagerNew"/>.
/// </summary>
public sealed partial class TutorialManager
{
    private const int LastNumberedStep = 99;
    private const int Finished = 108;

    /// <summary>They have nothing to ask for.</summary>
    private static readonly int[] Passing = [5, 10, 12, 22, 42, 49, 51, 58, 63, 71, 75, 84, 92, 97];

    /// <summary>They go on when the home screen has come in.</summary>
    private static readonly int[] AtHome = [12, 22, 33, 42, 51, 63, 66, 71, 75, 84, 92, 97];

    /// <summary>They happen on a screen that the player may not have reached before he left.</summary>
    private static readonly Dictionary<int, MainMenuPanelType> Screens = new() { [66] = GachaPanel, [75] = EquipmentScreen, [103] = CharacterSelectScreen };

    /// <summary>The account is still among the numbered lessons.</summary>
    public static bool IsInThisVariant => TutorialManagerNew.Step is >= 0 and <= LastNumberedStep;

    /// <summary>Somebody tells how it all began.</summary>
    public static bool IsStoryTold => IsStep(8, 9, 10);

    /// <summary>The lesson that runs, or is awaited.</summary>
    public int CurrentStep { get; set; }

    private static TutorialData Lessons => Loaders.TutorialData.Get()!;

    public static bool IsStep(params ReadOnlySpan<int> steps) => Instance != null && steps.Contains(Instance.CurrentStep);

    /// <summary>Begins this lesson if it is its turn.</summary>
    public static bool ExecuteIfStep(int step)
    {
        if (!IsInThisVariant || !IsStep(step)) return false;
        Instance.ExecuteStep();
        return true;
    }

    /// <summary>What this lesson asks for was done; at any other time it means nothing.</summary>
    /// <param name="nextStep">The next one begins at once, not when its screen opens.</param>
    /// <param name="customNextStepCondition">On to the other successor, if the lesson has one.</param>
    public static void CompleteStep(int step, bool nextStep = true, bool customNextStepCondition = false)
    {
        if (!IsInThisVariant || !IsStep(step) || Lessons.GetStepData(step) is not { } lesson) return;
        if (lesson.SaveStartStepId > 0)
            AccountDataHandler.ChangeTutorialStep(lesson.SaveStartStepId, isSkip: false, step);
        Instance.HideFocusPoint();
        Instance.CurrentStep = customNextStepCondition && lesson.CustomNextStepId != 0 ? lesson.CustomNextStepId : step + 1;
        if (nextStep) Instance.ExecuteStep();
    }

    /// <summary>Back to the lesson from which the account goes on.</summary>
    public void LoadLastStep(long saved) => CurrentStep = Lessons.ListTutorialStep.Find(lesson => lesson.StartStepId == saved)?.StepId ?? 0;

    protected override void OnCreated()
    {
        MenuSignals.EnterHub.Listen(this, () =>
        {
            ExecuteIfStep(8);
            After(Wait.NextFrame, GoOnInHub);
        });
        MenuSignals.HomeScreenCameIn.Listen(this, GoOnAtHome);
        MenuSignals.OpenCampaign.Listen(this, () => CompleteStep(13));
    }

    private void GoOnInHub()
    {
        ExecuteIfStep(10);
        ExecuteIfStep(103);
        // Who is elsewhere has to find the way home first.
        var isHome = MainMenuCanvas.Instance is { } canvas && canvas.ControllerPanel.GetPanelPopupActive(MainMenuPanelType.MainScreen) != null;
        if (isHome && IsInThisVariant && IsStep(AtHome)) LockAllInput();
    }

    private static void GoOnAtHome()
    {
        if (IsStep(75, 66)) ExecuteIfStep(Instance.CurrentStep);
        else if (IsStep(AtHome)) CompleteStep(Instance.CurrentStep, customNextStepCondition: IsStep(63));
    }

    /// <summary>What the home screen has for a lesson.</summary>
    private static UiTransform? WayOn(ModuleUIMain home, int step) => step switch
    {
        13 or 23 or 52 or 85 or 93 => home.Campaign,
        43 or 98 => home.Heroes,
        64 => home.Chests,
        72 => home.Equipment,
        _ => null,
    };

    private void ExecuteStep()
    {
        var step = CurrentStep;
        if (Lessons.GetStepData(step) is not { } lesson) return;
        if (lesson.DialogText.Length > 0) ShowDialog(lesson.Speaker, lesson.DialogText);
        if (MainMenuCanvas.Instance is { } canvas)
        {
            if (Screens.TryGetValue(step, out var screen) && canvas.ControllerPanel.CurrentWindow != screen) canvas.OpenPopupWithTopBar(screen);
            if (canvas.ControllerPanel.GetCurrentPanel() is ModuleUIMain home && WayOn(home, step).OrNull() is { } way) ShowFocusPoint(way, lesson);
        }
        if (Array.IndexOf(Passing, step) >= 0) CompleteStep(step);
    }
}
