namespace Eightfold;

/// <summary>
/// Searches for an arena opponent. The search costs a ticket. The player then fights the opponent found, or replaces
/// him a limited number of times for gems or an ad.
/// </summary>
public sealed class ModuleUIFindOpponentScreen : AnimatorUGUIPanel
{
    private const float LeastSeconds = 1.5f, MostSeconds = 2.5f;

    /// <summary>Duration of the animation before the arena is loaded.</summary>
    private const float SecondsOfFight = 1;

    private readonly Queue<ArenaOpponentInfo> _found = [];
    private ArenaOpponentInfo? _opponent;
    private int _changes;
    private bool _isSearching;

    [FromTemplate] private FlagInformation PlayerFlag { get; set; } = null!;
    [FromTemplate] private FlagInformation OpponentFlag { get; set; } = null!;
    [FromTemplate] private TeamFigures PlayerTeam { get; set; } = null!;
    [FromTemplate] private TeamFigures OpponentTeam { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;
    [FromTemplate] private Button ChangeOpponentButton { get; set; } = null!;
    [FromTemplate] private Text ChangeValueTxt { get; set; } = null!;

    /// <summary>Plays the animation clips "search", "versus" and "fight" of the template.</summary>
    [FromTemplate] private ClipPlayer Scenes { get; set; } = null!;

    /// <summary>False during the search and once an opponent is found: closing the screen would lose the ticket.</summary>
    public override bool CanClose => _opponent is null && !_isSearching;

    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(Loaders.ArenaConfig);

    public override void Close()
    {
        if (CanClose) base.Close();
        else AndroidUtils.ShowToast(Keys.CAN_NOT_BACK.Localize());
    }

    public void OnClickChangeOpponent()
    {
        if (_changes == 0)
            PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format("not_enough_change_opponent_ticket".Localize(), Config.NumberPlacementMatch));
        else MainMenuCanvas.Open<ModuleUIBigReward>(MainMenuPanelType.BigReward)?.Show(
            "arena_change_opp_des", canBuy: true, Config.ChangeOpponentCost, null,
            clickAds: () => AdsManager.Instance.Earn("arena_opponent", isSkipped => Change(isViewAds: true, isSkipped)),
            clickBuy: () =>
            {
                if (ResourcesUtil.Instance.IsEnough(Config.ChangeOpponentCost)) Change(isViewAds: false, isSkipAds: false);
                else ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
            }, adsClaimed: -1, adsMax: -1);
    }

    public void OnClickFight()
    {
        if (_opponent is not { } opponent) return;
        ArenaHandler.PlayArena(opponent, () => StartForLife(Fight(opponent)), refused: () =>
        {
            _opponent = null;
            Withdraw();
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
        if (_opponent is { } found) Present(found);
        if (DataAccountPlayer.PlayerBasicInfo is not { } info) return;
        var heroes = DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.PVPMode);
        PlayerFlag.Show(new ArenaOpponentInfo
        {
            PlayerId = NetworkController.ConnectionHandler!.PlayerId, PlayerName = info.Name, PlayerAvatar = info.Avatar, Heroes = heroes,
            Elo = DataAccountPlayer.PlayerArena?.Elo ?? 0,
        });
        PlayerTeam.Show(heroes);
        if (!CanClose) return;
        _changes = Config.NumberPlacementMatch;
        _found.Clear();
        Search();
        Find(isChange: false, isViewAds: false);
    }

    private void Find(bool isChange, bool isViewAds) => ArenaHandler.FindOpponent(isChange, isViewAds, found =>
    {
        _found.Clear();
        foreach (var opponent in found) _found.Enqueue(opponent);
        if (isChange) _changes--;
        StartForLife(Meet());
    }, refused: EndSearch);

    private void Change(bool isViewAds, bool isSkipAds)
    {
        if (_found.Count == 0)
        {
            Search();
            Find(isChange: true, isViewAds);
        }
        else ArenaHandler.ChangeOpponent(isViewAds, isSkipAds, () =>
        {
            _changes--;
            Search();
            StartForLife(Meet());
        });
    }

    private void Search()
    {
        _isSearching = true;
        OpponentFlag.ShowSearch();
        OpponentTeam.Show([]);
        Scenes.Play("search");
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPFindOpponent);
    }

    private IEnumerator<Wait> Meet()
    {
        yield return Wait.RealSeconds(LeastSeconds + (MostSeconds - LeastSeconds) * Random.Shared.NextSingle());
        // If no other opponent is found, the current one stays.
        if (_found.TryDequeue(out var next)) _opponent = next;
        EndSearch();
        if (next is null) PopupManager_uGUI.Instance.OpenNotification("find_no_opponent".Localize(), keepOnclickBg: true);
    }

    /// <summary>Shows the current opponent. Without one, closes the screen.</summary>
    private void EndSearch()
    {
        _isSearching = false;
        if (_opponent is null) Withdraw();
        else Present(_opponent);
    }

    private void Present(ArenaOpponentInfo opponent)
    {
        OpponentFlag.Show(opponent);
        OpponentTeam.Show(opponent.Heroes ?? []);
        ChangeValueTxt.Content = UtilityGame.Format("changes_left".Localize(), _changes, Config.NumberPlacementMatch);
        FightButton.Interactable = ChangeOpponentButton.Interactable = true;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPVersus);
        Scenes.Play("versus");
    }

    private IEnumerator<Wait> Fight(ArenaOpponentInfo opponent)
    {
        FightButton.Interactable = ChangeOpponentButton.Interactable = false;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPFight);
        Scenes.Play("fight");
        yield return Wait.RealSeconds(SecondsOfFight);
        ArenaGameplaySceneData.Enter(opponent);
    }
}
