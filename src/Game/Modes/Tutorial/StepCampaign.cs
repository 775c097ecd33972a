namespace Eightfold;

/// <summary>Leads into the campaign: from the home screen over the map into the fight.</summary>
public abstract class StepCampaign : TutorialStepNew
{
    private static TutorialManager Teacher => TutorialManager.Instance;

    public override void PlayStep()
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        var next = canvas.ControllerPanel.GetCurrentPanel() switch
        {
            ModuleUIMain home => home.Campaign,
            ModuleUICampaign map => map.NodeHighest?.Rect,
            ModuleItemStageInfo stage => stage.FightRect,
            _ => null,
        };
        if (next != null) Teacher.ShowFocusPoint(next!);
        else Teacher.HideFocusPoint();
    }

    protected override void PlayStepAuto() => PlayStep();

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (Teacher != null) Teacher.HideFocusPoint();
    }
}
