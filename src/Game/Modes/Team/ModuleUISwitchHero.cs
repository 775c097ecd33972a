/*
 * Edits a copy of the mode's team and saves it only on confirmation. Show loads the current
 * formation into _teamHeroIds, which cards, slots and the button are drawn from. Clicks on cards
 * and slots both go to ToggleHero, which changes one entry and redraws. Confirm then passes the
 * team on, closes the popup and calls the opener back.
 */
namespace Eightfold;

/// <summary>Popup to choose the team for a mode: one or two heroes. The first one fights first, the second one is the reserve.</summary>
public sealed class ModuleUISwitchHero : AnimatedPanel
{
    private const int NoHero = -1;

    /// <summary>
    /// The index is the fighting order. Free places hold NoHero and may come before a taken one.
    /// </summary>
    private readonly int[] _teamHeroIds = [NoHero, NoHero];
    private CellList<HeroSelectionCard> _cards = null!;
    private TypeMode _mode;
    private Action? _confirmed;

    [FromTemplate] private WorldBackground Background { get; set; } = null!;
    /// <summary>Name of the mode.</summary>
    [FromTemplate] private Text Mode { get; set; } = null!;
    /// <summary>
    /// The template needs exactly two, as slots and _teamHeroIds are accessed with the same
    /// indices.
    /// </summary>
    [FromTemplate] private TeamSlot[] Slots { get; set; } = [];
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Button AgreeButton { get; set; } = null!;

    /// <param name="confirmed">Called when the player has confirmed the team.</param>
    public static void Open(TypeMode mode, Action? confirmed = null) =>
        MainMenuCanvas.Open<ModuleUISwitchHero>(PanelType.SwitchHero)?.Show(mode, confirmed);

    public void Show(TypeMode mode, Action? confirmed)
    {
        (_mode, _confirmed) = (mode, confirmed);
        var chosen = DataAccountPlayer.PlayerHeroes!.GetOwnFormation(mode);
        // Missing members become NoHero: a formation with only hero 3 gives [3, −1].
        for (var i = 0; i < _teamHeroIds.Length; i++) _teamHeroIds[i] = chosen.ElementAtOrDefault(i)?.HeroId ?? NoHero;
        Background.Show(mode);
        Mode.Content = $"team_mode_{(int)mode}" is var key && Localize.Has(key) ? key.Localize() : "";
        ShowHeroes();
    }

    protected override void OnCreated()
    {
        // The hero is read from the card on each click, as a cell may show a different one by
        // then.
        _cards = new CellList<HeroSelectionCard>(CardTemplate, Cards, card => card.Pressed = pressed => ToggleHero(pressed.Hero.HeroId));
        foreach (var slot in Slots) slot.Pressed = ToggleHero;
        AgreeButton.Clicked.Add(_ => Confirm());
    }

    /// <summary>
    /// Redraws with the new hero data but keeps the choice that isn't confirmed yet.
    /// </summary>
    protected internal override void OnAccountReloaded() => ShowHeroes();

    private void ShowHeroes()
    {
        _cards.Show(DataAccountPlayer.PlayerHeroes!.Heroes, (card, hero) => card.Show(hero));
        for (var i = 0; i < Slots.Length; i++) Slots[i].Show(_teamHeroIds[i], playsEntrance: false);
        ShowTeam();
    }

    /// <summary>Removes a hero from the team, or adds him in the first free slot.</summary>
    private void ToggleHero(int heroId)
    {
        // Removing leaves a gap that the next hero fills: from [3, 7], a click on 3 gives [−1, 7],
        // then one on 5 gives [5, 7]. With both places taken, a third hero finds no slot and only
        // the message appears.
        var slot = Array.IndexOf(_teamHeroIds, heroId);
        // A click on an empty slot passes NoHero, which finds a free place and leaves it free.
        var isLeaving = slot >= 0;
        if (!isLeaving) slot = Array.IndexOf(_teamHeroIds, NoHero);
        if (slot < 0)
        {
            Toasts.Show("team_is_full".Localize());
            return;
        }
        _teamHeroIds[slot] = isLeaving ? NoHero : heroId;
        Slots[slot].Show(_teamHeroIds[slot], playsEntrance: true);
        ShowTeam();
    }

    /// <summary>
    /// Inactive cells are skipped, as they don't stand for a hero in the current list.
    /// </summary>
    private void ShowTeam()
    {
        foreach (var card in _cards.Cells)
            if (card.Object.ActiveSelf)
                card.SetSelected(_teamHeroIds.Contains(card.Hero.HeroId),
                    Array.IndexOf(_teamHeroIds, card.Hero.HeroId) is var slot and >= 0 ? $"{slot + 1}" : "");
        // The first slot must be filled: [−1, 7] can't be confirmed.
        AgreeButton.Interactable = _teamHeroIds[0] != NoHero;
    }

    private void Confirm()
    {
        SoundManager.Instance.PlaySound(SoundType.ConfirmNotification);
        // Drops the free places, so [3, −1] is sent as [3].
        AccountDataHandler.SetFormation(_mode, [.. _teamHeroIds.Where(hero => hero != NoHero)]);
        Close();
        // The only place that calls back, so the opener hears nothing if the popup is closed
        // without confirming.
        TakeCallback(ref _confirmed)?.Invoke();
    }
}
