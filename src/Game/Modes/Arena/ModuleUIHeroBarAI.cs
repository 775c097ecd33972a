namespace Eightfold;

/// <summary>Health bar of the opponent's hero in a duel.</summary>
public sealed class ModuleUIHeroBarAI : ModuleUIHeroBar
{
    protected override CharacterInfoPlay Side => ManagerModeBase.Instance!.UserAIInGame;

    protected override SwitchCharacter Switch => ((ManagerPVPMode)ManagerModeBase.Instance!).SwitchHeroAI;

    protected override void OnCreated() => Subscribe(BattleSignals.SpawnAIHero, BattleSignals.ChangeHPHeroAI);
}
