namespace Eightfold;

/// <summary>
/// Looks for somebody to fight. The search has cost a ticket: whoever is found is fought, or passed over a few times for gems
/// or a video.
/// </summary>
public sealed class ModuleUIFindOpponentScreen : AnimatorUGUIPanel
{
    private const float LeastSeconds = 1.5f, MostSeconds = 2.5f;

    /// <summary>Until the pit opens.</summary>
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

    /// <summary>Searches, meets and fights; see the template.</summary>
    [FromTemplate] private ClipPlayer Scenes { get; set; } = null!;

    /// <summary>The ticket would be lost.</summary>
    public override bool CanClose => _opponent is null && !_isSearching;

    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(Loaders.ArenaConfig);

    public void OnClickChangeOpponent()
    {
        if (_changes == 0) PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format("not_enough_change_opponent_ticket".Localize(), Config.NumberPlacementMatch));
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
        FightButton.Interactable = ChangeOpponentButton.Interactable = false;
        ArenaHandler.PlayArena(opponent, () => Start(Fight(opponent)), refused: () =>
        {
            _opponent = null;
            Close();
        });
    }

    protected override void OnCreated()
    {
        FightButton.Clicked.Add(_ => OnClickFight());
        ChangeOpponentButton.Clicked.Add(_ => OnClickChangeOpponent());
    }

    protected override void OnShow()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } info) return;
        var heroes = DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.PVPMode);
        PlayerFlag.Show(new ArenaOpponentInfo
        {
            PlayerId = NetworkController.ConnectionHandler!.PlayerId, PlayerName = info.Name, PlayerAvatar = info.Avatar, Heroes = heroes, Elo = DataAccountPlayer.PlayerArena?.Elo ?? 0,
        });
        PlayerTeam.Show(heroes);
        (_opponent, _changes) = (null, Config.NumberPlacementMatch);
        _found.Clear();
        Search();
        Find(isChange: false, isViewAds: false);
    }

    private void Find(bool isChange, bool isViewAds) => ArenaHandler.FindOpponent(isChange, isViewAds, found =>
    {
        _found.Clear();
        foreach (var opponent in found) _found.Enqueue(opponent);
        if (isChange) _changes--;
        Start(Meet());
    }, refused: Return);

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
            Start(Meet());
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
        _isSearching = false;
        // Whoever wanted another one and found nobody keeps the one he had.
        if (_found.TryDequeue(out var next)) _opponent = next;
        else PopupManager_uGUI.Instance.OpenNotification("find_no_opponent".Localize(), keepOnclickBg: true, closingPopup: _opponent is null ? Close : null);
        if (_opponent is not null) Present(_opponent);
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

    /// <summary>The search was refused: back to whom one had, or to where one came from.</summary>
    private void Return()
    {
        _isSearching = false;
        if (_opponent is null) Close();
        else Present(_opponent);
    }

    private IEnumerator<Wait> Fight(ArenaOpponentInfo opponent)
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPFight);
        Scenes.Play("fight");
        yield return Wait.RealSeconds(SecondsOfFight);
        ArenaGameplaySceneData.Enter(opponent);
    }
}
