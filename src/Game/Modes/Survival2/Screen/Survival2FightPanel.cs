/*
 * Shows the next wave with its ticket price and turns a click into a new run. Activation and an
 * answered parts request lead to Show, which fills the texts and the price, while a change in
 * tickets refreshes the price alone. Fight checks the event, the wave limit and the price in this
 * order, and Survival2Handler loads the battle only once the server has agreed.
 */
using R3;

namespace Eightfold;

/// <summary>Lower part of the Survival 2 screen: the next wave and the fight button.</summary>
public sealed class Survival2FightPanel : SceneComponent
{
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text WaveCountText { get; set; } = null!;
    [FromTemplate] private PriceButton FightButton { get; set; } = null!;

    private static Survival2Config Rules => Survival2Tables.Current.Config;

    /// <summary>Starts the next wave, or shows why that's impossible.</summary>
    public static void Fight()
    {
        var (run, rules) = (DataAccountPlayer.PlayerSurvival2!, Rules);
        // For a run of an older season, CanPlay also requests the new data; the answer then
        // reaches Show through PartsRequestAnswered.
        if (!run.CanPlay()) PopupManager.Instance.OpenNotification("not_in_event_time".Localize());
        else if (run.StartWave > rules.WaveCount) PopupManager.Instance.OpenNotification("reached_max_wave".Localize());
        else if (!ResourcesUtil.Instance.CanAfford(rules.Cost))
            PopupManager.Instance.OpenNotification(UtilityGame.Format("gauntlet_no_ticket".Localize(), ItemTexts.GetNextTicketsMessage()));
        else
        {
            SoundManager.Instance.PlaySound(SoundType.StartGame);
            // Kept in a local so that the request and the map use the same wave, even if the run
            // changes before the answer.
            var wave = run.StartWave;
            Survival2Handler.StartRun(wave, () => MapLevelManager.Instance.StartSurvival2(wave));
        }
    }

    protected override void OnCreated()
    {
        AccountSignals.PartsRequestAnswered.Listen(this, Show);
        FightButton.Clicked.Add(_ => Fight());
        DataAccountPlayer.Account.Info.ReactivePlayerInfo?.GetReactiveMoney(MoneyType.Survival2Ticket).Subscribe(_ => ShowPrice()).AddTo(this);
    }

    protected override void OnActivated() => Show();

    /// <summary>
    /// Caps the wave: with 30 waves all won, StartWave is 31 but the text says 30.
    /// </summary>
    private void Show()
    {
        if (DataAccountPlayer.PlayerSurvival2 is not { } run) return;
        ShowPrice();
        (WaveTxt.Content, WaveCountText.Content) =
            ($"{"wave".Localize()} {Math.Min(run.StartWave, Rules.WaveCount)}", UtilityGame.Format("wave_of".Localize(), Rules.WaveCount));
    }

    /// <summary>
    /// The button stays enabled without enough tickets, so that a click still reaches Fight, which
    /// explains what is missing.
    /// </summary>
    private void ShowPrice() =>
        FightButton.Show($"{Rules.Cost.Value}", IconHelper.GetIcon(ResourceType.Money, (int)Rules.Cost.MoneyType), isEnabled: true,
        isGold: true, isUnaffordable: !ResourcesUtil.Instance.CanAfford(Rules.Cost));
}
