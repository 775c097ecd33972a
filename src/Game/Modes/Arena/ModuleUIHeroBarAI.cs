namespace Eightfold;

/// <summary>The same for the other side, where heroes meet heroes.</summary>
public sealed class ModuleUIHeroBarAI : ModuleUIHeroBar
{
    protected override CharacterInfoPlay Side => ManagerModeBase.Instance!.UserAIInGame;

    protected override SwitchCharacter Switch => ((ManagerPVPMode)ManagerModeBase.Instance!).SwitchHeroAI;

    protected override void OnCreated() => Follow(BattleSignals.SpawnAIHero, BattleSignals.ChangeHPHeroAI);
}
