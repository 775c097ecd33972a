/*
 * Runs the opponent search as a small state machine made of _opponent, _isSearching and the queue
 * of opponents not yet shown. OnShow starts a search, the server's answer fills the queue, and
 * ShowNextOpponent takes one out after a short wait. EndSearch then shows the current opponent or
 * closes the screen if there is none. A change of opponent uses up the queue before it asks the
 * server for more, and a fight begins once the server has accepted the duel.
 */
namespace Eightfold;

/// <summary>
/// Searches for an arena opponent. The search costs a ticket. The player then fights the opponent found, or replaces
/// him a limited number of times for gems or an ad.
/// </summary>
public sealed class ModuleUIFindOpponentScreen : AnimatedPanel
{
    private const float MinSearchSeconds = 1.5f, MaxSearchSeconds = 2.5f;

    /// <summary>Duration of the animation before the arena is loaded.</summary>
    private const float FightAnimationSeconds = 1;

    /// <summary>
    /// Rest of the last batch from the server. The opponent on screen has already been taken out.
    /// </summary>
    private readonly Queue<ArenaOpponentInfo> _nextOpponents = [];
    private ArenaOpponentInfo? _opponent;
    /// <summary>
    /// Goes down when the server has granted a change, not when one is requested, so a refusal
    /// costs none. A new search resets it to PlacementMatchCount, which serves as the limit of
    /// changes here.
    /// </summary>
    private int _changesLeft;
    private bool _isSearching;

    [FromTemplate] private PlayerBanner OwnBanner { get; set; } = null!;
    [FromTemplate] private PlayerBanner OpponentBanner { get; set; } = null!;
    [FromTemplate] private TeamLineup PlayerTeam { get; set; } = null!;
    [FromTemplate] private TeamLineup OpponentTeam { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;
    [FromTemplate] private Button ChangeOpponentButton { get; set; } = null!;
    [FromTemplate] private Text ChangesLeftText { get; set; } = null!;

    /// <summary>Plays the animation clips "search", "versus" and "fight" of the template.</summary>
    [FromTemplate] private ClipPlayer Animations { get; set; } = null!;

    /// <summary>False during the search and once an opponent is found: closing the screen would lose the ticket.</summary>
    public override bool CanClose => _opponent is null && !_isSearching;

    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(AssetPaths.ArenaConfig);

    public override void Close()
    {
        if (CanClose) base.Close();
        else Toasts.Show(TextKeys.FINISH_THIS_FIRST.Localize());
    }

    public void OnClickChangeOpponent()
    {
        if (_changesLeft == 0)
            PopupManager.Instance.OpenNotification(UtilityGame.Format("not_enough_change_opponent_ticket".Localize(), Config.PlacementMatchCount));
        else MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.Show(
            "arena_change_opp_des", canBuy: true, Config.ChangeOpponentCost, null,
            onWatchAd: () => AdsManager.Instance.WatchForReward("arena_opponent", isSkipped => ChangeOpponent(hasWatchedAd: true, isSkipped)),
            onBuy: () =>
            {
                // The popup is opened with canBuy set whatever the player owns, so the balance is
                // checked at the moment of buying.
                if (ResourcesUtil.Instance.CanAfford(Config.ChangeOpponentCost)) ChangeOpponent(hasWatchedAd: false, isAdSkipped: false);
                else ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            }, watchedAds: -1, maxAds: -1);
    }

    public void OnClickFight()
    {
        // The local copy makes sure that the duel starts against the opponent named in the
        // request, even if the field changes before the answer.
        if (_opponent is not { } opponent) return;
        ArenaHandler.RequestDuel(opponent, () => StartPersistent(StartFight(opponent)), refused: () =>
        {
            // Without an opponent CanClose becomes true, and the next OnShow starts a new search
            // instead of offering the refused opponent again.
            _opponent = null;
            CloseThis();
        });
    }

    protected override void OnCreated()
    {
        FightButton.Clicked.Add(_ => OnClickFight());
        ChangeOpponentButton.Clicked.Add(_ => OnClickChangeOpponent());
    }

    protected override void OnShow()
    {
        // If the player returns to this screen, the opponent found before is kept. A new search would cost another ticket.
        if (_opponent is { } found) ShowOpponent(found);
        if (DataAccountPlayer.PlayerBasicInfo is null) return;
        ShowOwnTeam();
        // False if an opponent was kept or a search is still running. Going on would request, and
        // charge for, a second search.
        if (!CanClose) return;
        _changesLeft = Config.PlacementMatchCount;
        // Opponents left over from an earlier search must not be offered in this one.
        _nextOpponents.Clear();
        ShowSearch();
        RequestOpponents(replacesOpponent: false, hasWatchedAd: false);
    }

    protected internal override void OnAccountReloaded() => ShowOwnTeam();

    private void ShowOwnTeam()
    {
        // The player's own data is packed into an ArenaOpponentInfo because the banner takes that
        // type. Without arena data the rating counts as 0.
        var (info, heroes) = (DataAccountPlayer.Account.Info, DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.PVPMode));
        OwnBanner.Show(new ArenaOpponentInfo
        {
            PlayerId = NetworkController.ConnectionHandler!.PlayerId, PlayerName = info.Name, AvatarId = info.AvatarId, Heroes = heroes,
            Elo = DataAccountPlayer.PlayerArena?.Elo ?? 0,
        });
        PlayerTeam.Show(heroes);
    }

    /// <summary>
    /// Asks the server for a new batch, for the first search as well as for a change with an empty
    /// queue. If it refuses, EndSearch closes the screen after a first search, but brings back the
    /// current opponent after a failed change.
    /// </summary>
    private void RequestOpponents(bool replacesOpponent, bool hasWatchedAd) => ArenaHandler.FindOpponents(replacesOpponent, hasWatchedAd, found =>
    {
        _nextOpponents.Clear();
        foreach (var opponent in found) _nextOpponents.Enqueue(opponent);
        if (replacesOpponent) _changesLeft--;
        StartPersistent(ShowNextOpponent());
    }, refused: EndSearch);

    /// <summary>
    /// If a batch holds three opponents, the first is shown at once, two changes are served from
    /// the queue, and the third change requests a new batch. Changes from the queue need the
    /// server's consent too, and still play the search so that both cases look alike.
    /// </summary>
    private void ChangeOpponent(bool hasWatchedAd, bool isAdSkipped)
    {
        if (_nextOpponents.Count == 0)
        {
            ShowSearch();
            RequestOpponents(replacesOpponent: true, hasWatchedAd);
        }
        else ArenaHandler.ChangeOpponent(hasWatchedAd, isAdSkipped, () =>
        {
            _changesLeft--;
            ShowSearch();
            StartPersistent(ShowNextOpponent());
        });
    }

    private void ShowSearch()
    {
        // Blocks closing until EndSearch resets it, so each path that starts a search has to end
        // there.
        _isSearching = true;
        OpponentBanner.ShowSearch();
        OpponentTeam.Show([]);
        Animations.Play("search");
        SoundManager.Instance.PlaySound(SoundType.PVPFindOpponent);
    }

    private IEnumerator<Wait> ShowNextOpponent()
    {
        // Waits from 1.5 up to almost 2.5 seconds; a random value of 0.5 gives 2 seconds. The time
        // spent waiting for the server comes on top.
        yield return Wait.RealSeconds(MinSearchSeconds + (MaxSearchSeconds - MinSearchSeconds) * Random.Shared.NextSingle());
        // If no other opponent is found, the current one stays.
        if (_nextOpponents.TryDequeue(out var next)) _opponent = next;
        EndSearch();
        // Comes after EndSearch, so the message opens over the kept opponent or after the screen
        // has been told to close.
        if (next is null) PopupManager.Instance.OpenNotification("find_no_opponent".Localize(), ignoresBackgroundPress: true);
    }

    /// <summary>Shows the current opponent. Without one, closes the screen.</summary>
    private void EndSearch()
    {
        // Has to be reset before CloseThis, since CanClose is false during a search.
        _isSearching = false;
        if (_opponent is null) CloseThis();
        else ShowOpponent(_opponent);
    }

    private void ShowOpponent(ArenaOpponentInfo opponent)
    {
        OpponentBanner.Show(opponent);
        OpponentTeam.Show(opponent.Heroes ?? []);
        ChangesLeftText.Content = UtilityGame.Format("changes_left".Localize(), _changesLeft, Config.PlacementMatchCount);
        // Also undoes the lock of StartFight when the player comes back to a kept opponent.
        FightButton.Interactable = ChangeOpponentButton.Interactable = true;
        SoundManager.Instance.PlaySound(SoundType.PVPVersus);
        Animations.Play("versus");
    }

    private IEnumerator<Wait> StartFight(ArenaOpponentInfo opponent)
    {
        // Keeps the player from requesting another duel or a change while the animation plays, as
        // the server has already accepted this one.
        FightButton.Interactable = ChangeOpponentButton.Interactable = false;
        SoundManager.Instance.PlaySound(SoundType.PVPFight);
        Animations.Play("fight");
        yield return Wait.RealSeconds(FightAnimationSeconds);
        ArenaDuels.StartDuel(opponent);
    }
}
