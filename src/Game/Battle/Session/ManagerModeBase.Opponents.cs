namespace Eightfold;

/// <summary>Opposing heroes, who are controlled by AI.</summary>
public abstract partial class ManagerModeBase
{
    private readonly Holes _opponentHoles = new();

    /// <summary>The opposing heroes. Empty in modes without any.</summary>
    public BattleTeam OpponentTeam { get; } = new();

    /// <summary>The opposing hero on the field.</summary>
    public PlayerController? CurrentOpponent { get; set; }

    /// <summary>AI of each hero that the player doesn't control.</summary>
    public Dictionary<PlayerController, BotController> AIControllers { get; } = [];

    /// <summary>Returns the hero on the field: the opposing one, or the player's.</summary>
    public PlayerController? GetHeroOnField(bool isOpponent) => isOpponent ? CurrentOpponent : PlayerTeam.CurrentHero;

    /// <summary>Creates an opposing hero. The caller has to deactivate the hero's object until the fight starts.</summary>
    /// <param name="aiTable">AI table; null for a hero who only stands still.</param>
    protected PlayerController CreateOpponent(PlayerHero playerHero, BotDecisionTable? aiTable, HeroSwitch? heroSwitch = null)
    {
        var hero = CreateHero(playerHero, Map.OpponentStartPosition);
        hero.IsBot = true;
        hero.SetFacingLeft(true);
        OpponentTeam.Heroes.Add(hero);
        AIControllers[hero] = new BotController(hero, PlayerTeam, aiTable) { HeroSwitch = heroSwitch };
        CurrentOpponent = OpponentTeam.CurrentHero;
        return hero;
    }

    /// <summary>Activates the opposing hero at the start of the fight.</summary>
    protected void ActivateOpponent()
    {
        CurrentOpponent!.Object.ActiveSelf = true;
        CurrentOpponent.EnterBattle();
        CurrentOpponent.LookAtTarget(PlayerTeam.CurrentHero);
        BattleSignals.OpponentSpawned.Post(CurrentOpponent);
    }

    private void UpdateOpponents()
    {
        OpponentTeam.CurrentHero.UpdateCharacter();
        _opponentHoles.HandleFall(OpponentTeam.CurrentHero);
        foreach (var other in OpponentTeam.Heroes)
            if (!other.Object.IsActive) other.EffectManager.OnEveryFrame(World.Time.Delta);
        // The AI's decisions take effect in the next frame, like the player's input.
        foreach (var side in (ReadOnlySpan<BattleTeam>)[PlayerTeam, OpponentTeam])
        {
            if (!AIControllers.TryGetValue(side.CurrentHero, out var ai)) continue;
            ai.Hero.CustomAI = ai;
            if (IsFightInactive || GameManager.Instance.Cheats.AreAIHeroesPassive) ai.ReleaseInput();
            else ai.ExecuteAction();
        }
    }
}
