namespace Eightfold;

/// <summary>Leads into the campaign: from the home screen over the map into the fight.</summary>
public abstract class StepCampaign : StepWithWay
{
    protected override UiTransform? WayOn(MainMenuUGUIBase? panel) => panel.OrNull() switch
    {
        ModuleUIMain home => home.Campaign,
        ModuleUICampaign map => map.NodeHighest?.Rect,
        ModuleItemStageInfo stage => stage.FightRect,
        _ => null,
    };
}
