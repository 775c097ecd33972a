namespace Eightfold;

/// <summary>Heroes of the other side, whom the computer plays.</summary>
public abstract partial class ManagerModeBase
{
    private readonly Holes _opponentsHoles = new();

    /// <summary>Nobody where only enemies wait.</summary>
    public CharacterInfoPlay UserAIInGame { get; } = new();

    /// <summary>The one of them who fights.</summary>
    public PlayerController? HeroAI { get; set; }

    /// <summary>Who plays the heroes.</summary>
    public Dictionary<PlayerController, PlayerAIController> Minds { get; } = [];

    /// <summary>The one on the field, of the player's side or of the other.</summary>
    public PlayerController? Fighter(bool isAI) => isAI ? HeroAI : UserInGame.CurrentController;

    /// <summary>Somebody who is to fight for the other side, still to be hidden.</summary>
    /// <param name="habits">How he fights.</param>
    protected PlayerController BringOpponent(PlayerHero record, HeroAIData? habits, SwitchCharacter? partner = null)
    {
        var hero = InitHero(record, Map.HeroAIStartPosition);
        hero.IsHeroAI = true;
        hero.SetPlayerFlip(true);
        UserAIInGame.Controllers.Add(hero);
        Minds[hero] = new PlayerAIController(hero, UserInGame, habits) { Switch = partner };
        HeroAI = UserAIInGame.CurrentController;
        return hero;
    }

    /// <summary>He comes onto the field.</summary>
    protected void BeginOpponent()
    {
        HeroAI!.Object.ActiveSelf = true;
        HeroAI.GamePlayStart();
        HeroAI.LookAtTarget(UserInGame.CurrentController);
        BattleSignals.SpawnAIHero.Post(HeroAI);
    }

    private void PlayOpponents()
    {
        UserAIInGame.CurrentController.UpdateCharacter();
        _opponentsHoles.Watch(UserAIInGame.CurrentController);
        foreach (var other in UserAIInGame.Controllers)
            if (!other.Object.IsActive) other.EffectManager.OnEveryFrame(World.Time.Delta);
        if (IsFinishGame) return;
        // What they decide now they do in the next moment, like everybody.
        foreach (var side in (ReadOnlySpan<CharacterInfoPlay>)[UserInGame, UserAIInGame])
        {
            if (!Minds.TryGetValue(side.CurrentController, out var mind)) continue;
            mind.Self.PlayerAIController = mind;
            mind.ExecuteAction();
        }
    }
}
