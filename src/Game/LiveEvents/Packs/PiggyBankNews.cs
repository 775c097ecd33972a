namespace Eightfold;

/// <summary>Tells with the last blow what the victory puts into the piggy banks.</summary>
public sealed class PiggyBankNews : SceneComponent
{
    /// <summary>From one bank to the next.</summary>
    private const float SecondsBetween = 0.3f, Seconds = 1.35f;

    protected override void OnCreated() => BattleSignals.StageCleared.Listen(this, stage => Start(Tell(stage)));

    private static IEnumerator<Wait> Tell(int stage)
    {
        // When the second line comes, the victory is booked already.
        foreach (var (bank, saved) in PiggyBank.All.Select(bank => (bank, bank.Gain(PlayerContext.Local, stage))).ToList())
        {
            if (saved is not { } gain) continue;
            yield return Wait.RealSeconds(SecondsBetween);
            PopupManager_uGUI.Instance.OpenToastOnTop(bank.GainText(gain), Seconds);
            yield return Wait.RealSeconds(Seconds);
        }
    }
}
