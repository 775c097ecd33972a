using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of free spins and spins for ads that the player has used today at the gem wheel.</summary>
public sealed class PlayerEventGemGacha : IFreeSpins, IDailyEventProgress
{
    [JsonProperty("0")]
    public int UsedFreeSpins { get; set; }

    [JsonProperty("1")]
    public int UsedAdSpins { get; set; }

    public void CountSpin(PaymentMethod method)
    {
        if (method == PaymentMethod.Ad) UsedAdSpins++;
        else UsedFreeSpins++;
    }

    public void BeginDay(int day, int daysPassed) => (UsedFreeSpins, UsedAdSpins) = (0, 0);
}
