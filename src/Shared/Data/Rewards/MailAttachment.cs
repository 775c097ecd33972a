using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A resource attached to a mail, as the server sends it.</summary>
public sealed class MailAttachment
{
    [JsonProperty("0")]
    public ResourceType Type { get; set; }

    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public long Amount { get; set; }

    /// <summary>Unused, but part of the format.</summary>
    [JsonProperty("3")]
    public int UnusedData { get; set; }

    /// <param name="factor">Factor for the amount.</param>
    public static MailAttachment Of(Resource resource, long factor = 1) => new() { Type = resource.Type, Id = resource.Id, Amount = resource.Value * factor };

    public Resource ToResource() => new(Type, Id, Amount);
}
