namespace Eightfold;

/// <summary>Health bar of the opponent's hero in a duel.</summary>
public sealed class ModuleUIHeroBarAI : ModuleUIHeroBar
{
    protected override BattleTeam Team => ManagerModeBase.Instance!.OpponentTeam;

    protected override HeroSwitch Switcher => ((ManagerPVPMode)ManagerModeBase.Instance!).OpponentSwitcher;

    protected override void OnCreated() => Subscribe(BattleSignals.OpponentSpawned, BattleSignals.OpponentHealthChanged);
}
