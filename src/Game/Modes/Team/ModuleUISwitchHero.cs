namespace Eightfold;

/// <summary>Popup to choose a mode's team of one or two heroes. The first one starts the battle.</summary>
public sealed class ModuleUISwitchHero : AnimatorUGUIPanel
{
    private const int Nobody = -1;

    private readonly int[] _team = [Nobody, Nobody];
    private CellList<UICharacterSelect> _cards = null!;
    private TypeMode _mode;
    private Action? _agreed;

    [FromTemplate] private WorldPicture Picture { get; set; } = null!;
    [FromTemplate] private Text Mode { get; set; } = null!;
    [FromTemplate] private TeamPlace[] Places { get; set; } = [];
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Button AgreeButton { get; set; } = null!;

    /// <param name="agreed">Called when the player has confirmed the team.</param>
    public static void Open(TypeMode mode, Action? agreed = null) =>
        MainMenuCanvas.Open<ModuleUISwitchHero>(MainMenuPanelType.SwitchHero)?.InitData(mode, agreed);

    public void InitData(TypeMode mode, Action? agreed)
    {
        (_mode, _agreed) = (mode, agreed);
        var heroes = DataAccountPlayer.PlayerHeroes!;
        var chosen = heroes.GetOwnFormation(mode);
        for (var i = 0; i < _team.Length; i++) _team[i] = chosen.ElementAtOrDefault(i)?.HeroId ?? Nobody;
        Picture.Show(mode);
        Mode.Content = $"team_mode_{(int)mode}" is var key && Localize.Has(key) ? key.Localize() : "";
        _cards.Show(heroes.Heroes, (card, hero) => card.Show(hero));
        for (var i = 0; i < Places.Length; i++) Places[i].Show(_team[i], isNew: false);
        ShowTeam();
    }

    protected override void OnCreated()
    {
        _cards = new CellList<UICharacterSelect>(CardTemplate, Cards, card => card.Pressed = pressed => Choose(pressed.Hero.HeroId));
        foreach (var place in Places) place.Pressed = Choose;
        AgreeButton.Clicked.Add(_ => Agree());
    }

    /// <summary>Removes a hero from the team, or adds him in the first free slot.</summary>
    private void Choose(int heroId)
    {
        var place = Array.IndexOf(_team, heroId);
        var isLeaving = place >= 0;
        if (!isLeaving) place = Array.IndexOf(_team, Nobody);
        if (place < 0)
        {
            AndroidUtils.ShowToast("team_is_full".Localize());
            return;
        }
        _team[place] = isLeaving ? Nobody : heroId;
        Places[place].Show(_team[place], isNew: true);
        ShowTeam();
    }

    private void ShowTeam()
    {
        foreach (var card in _cards.Cells)
            if (card.Object.ActiveSelf)
                card.SetChosen(_team.Contains(card.Hero.HeroId), Array.IndexOf(_team, card.Hero.HeroId) is var place and >= 0 ? $"{place + 1}" : "");
        AgreeButton.Interactable = _team[0] != Nobody;
    }

    private void Agree()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        AccountDataHandler.ChangeListHeroInformation(_mode, [.. _team.Where(hero => hero != Nobody)]);
        Close();
        Take(ref _agreed)?.Invoke();
    }
}
