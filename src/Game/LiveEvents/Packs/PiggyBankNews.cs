namespace Eightfold;

/// <summary>Shows toasts with the amounts that a won stage adds to the piggy banks.</summary>
public sealed class PiggyBankNews : SceneComponent
{
    private const float SecondsBetween = 0.3f, Seconds = 1.35f;

    protected override void OnCreated() => BattleSignals.StageCleared.Listen(this, stage => Start(Tell(stage)));

    private static IEnumerator<Wait> Tell(int stage)
    {
        // The amounts are read before the first pause. By the second toast, the account already contains them.
        foreach (var (bank, saved) in PiggyBank.All.Select(bank => (bank, bank.Gain(PlayerContext.Local, stage))).ToList())
        {
            if (saved is not { } gain) continue;
            yield return Wait.RealSeconds(SecondsBetween);
            PopupManager_uGUI.Instance.OpenToastOnTop(bank.GainText(gain), Seconds);
            yield return Wait.RealSeconds(Seconds);
        }
    }
}
