namespace Eightfold;

/// <summary>Opposing heroes, who are controlled by AI.</summary>
public abstract partial class ManagerModeBase
{
    private readonly Holes _opponentHoles = new();

    /// <summary>The opposing heroes. Empty in modes without any.</summary>
    public CharacterInfoPlay UserAIInGame { get; } = new();

    /// <summary>The opposing hero on the field.</summary>
    public PlayerController? HeroAI { get; set; }

    /// <summary>AI of each hero that the player doesn't control.</summary>
    public Dictionary<PlayerController, PlayerAIController> AIControllers { get; } = [];

    /// <summary>Returns the hero on the field: the opposing one, or the player's.</summary>
    public PlayerController? GetHeroOnField(bool isAI) => isAI ? HeroAI : UserInGame.CurrentController;

    /// <summary>Creates an opposing hero. The caller has to deactivate the hero's object until the fight starts.</summary>
    /// <param name="aiTable">AI table; null for a hero who only stands still.</param>
    protected PlayerController CreateOpponent(PlayerHero playerHero, HeroAIData? aiTable, SwitchCharacter? heroSwitch = null)
    {
        var hero = InitHero(playerHero, Map.HeroAIStartPosition);
        hero.IsHeroAI = true;
        hero.SetPlayerFlip(true);
        UserAIInGame.Controllers.Add(hero);
        AIControllers[hero] = new PlayerAIController(hero, UserInGame, aiTable) { Switch = heroSwitch };
        HeroAI = UserAIInGame.CurrentController;
        return hero;
    }

    /// <summary>Activates the opposing hero at the start of the fight.</summary>
    protected void ActivateOpponent()
    {
        HeroAI!.Object.ActiveSelf = true;
        HeroAI.GamePlayStart();
        HeroAI.LookAtTarget(UserInGame.CurrentController);
        BattleSignals.SpawnAIHero.Post(HeroAI);
    }

    private void UpdateOpponents()
    {
        UserAIInGame.CurrentController.UpdateCharacter();
        _opponentHoles.HandleFall(UserAIInGame.CurrentController);
        foreach (var other in UserAIInGame.Controllers)
            if (!other.Object.IsActive) other.EffectManager.OnEveryFrame(World.Time.Delta);
        if (IsFinishGame) return;
        // The AI's decisions take effect in the next frame, like the player's input.
        foreach (var side in (ReadOnlySpan<CharacterInfoPlay>)[UserInGame, UserAIInGame])
        {
            if (!AIControllers.TryGetValue(side.CurrentController, out var ai)) continue;
            ai.Hero.PlayerAIController = ai;
            ai.ExecuteAction();
        }
    }
}
