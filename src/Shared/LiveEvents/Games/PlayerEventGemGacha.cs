using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Free spins and spins for a video that the player has had today at the gem wheel.</summary>
public sealed class PlayerEventGemGacha : IFreeSpins, IEventDaily
{
    [JsonProperty("0")]
    public int UsedFreeSpins { get; set; }

    [JsonProperty("1")]
    public int UsedVideoSpins { get; set; }

    public void CountSpin(PaymentMethod method)
    {
        if (method == PaymentMethod.Video) UsedVideoSpins++;
        else UsedFreeSpins++;
    }

    public void BeginDay(int day, int daysPassed) => (UsedFreeSpins, UsedVideoSpins) = (0, 0);
}
