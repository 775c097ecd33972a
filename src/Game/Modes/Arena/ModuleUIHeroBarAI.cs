namespace Eightfold;

/// <summary>The same for the other side of a duel.</summary>
public sealed class ModuleUIHeroBarAI : ModuleUIHeroBar
{
    protected override CharacterInfoPlay Side => Duel.UserAIInGame;

    protected override SwitchCharacter Switch => Duel.SwitchHeroAI;

    private static ManagerPVPMode Duel => (ManagerPVPMode)ManagerModeBase.Instance!;

    protected override void OnCreated() => Follow(BattleSignals.SpawnAIHero, BattleSignals.ChangeHPHeroAI);
}
