using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was exchanged at the new year's fair, and what was chosen there.</summary>
public sealed class PlayerEventLunarNewYearGacha
{
    /// <summary>How often, by the exchange.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RewardExchanged { get; set; } = [];

    /// <summary>The numbers of what was chosen, by the exchange.</summary>
    [JsonProperty("3")]
    public Dictionary<int, List<int>> SelectedItem { get; set; } = [];

    public bool IsExchanged(EventLunarNewYearGachaExchange exchange) => RewardExchanged.Of(exchange.Id) > 0;

    /// <summary>Null until the player has chosen.</summary>
    public Resource? RewardOf(EventLunarNewYearGachaExchange exchange) =>
        exchange.Reward ?? (SelectedItem.TryGetValue(exchange.Id, out var chosen) ? exchange.RewardSelects[chosen[0] - 1] : null);

    public Deal Exchange(EventLunarNewYearGachaExchange exchange) =>
        IsExchanged(exchange) || RewardOf(exchange) is null ? LogicCode.INVALID_INPUT_DATA : new Deal(exchange.Costs, () => RewardExchanged.Change(exchange.Id, 1));
}
