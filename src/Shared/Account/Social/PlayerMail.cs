using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A mail with its attachments.</summary>
public sealed class PlayerMail
{
    /// <summary>Sender type of mails whose content has placeholders.</summary>
    public const int FormattedSenderType = 1;

    [JsonProperty("0")]
    public string Id { get; set; } = "";

    /// <summary>Text key of the subject.</summary>
    [JsonProperty("1")]
    public string SubjectKey { get; set; } = "";

    /// <summary>Text key of the content.</summary>
    [JsonProperty("2")]
    public string ContentKey { get; set; } = "";

    [JsonProperty("3")]
    public List<MailAttachment> ResourceRewards { get; set; } = [];

    [JsonProperty("4")]
    public List<EquipmentPiece> EquipmentRewards { get; set; } = [];

    [JsonProperty("5")]
    public string SenderName { get; set; } = "";

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("6")]
    public long SenderPlayerId { get; set; }

    [JsonProperty("7")]
    public int SenderType { get; set; }

    [JsonProperty("8")]
    public MailState State { get; set; }

    [JsonProperty("9")]
    public long CreatedTime { get; set; }

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("10")]
    public List<string> SubjectArguments { get; set; } = [];

    /// <summary>Values for the placeholders in the content.</summary>
    [JsonProperty("11")]
    public List<string> ContentArguments { get; set; } = [];

    [JsonProperty("12")]
    public long ClaimOrReadTime { get; set; }

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("13")]
    public int KeepDays { get; set; }

    /// <summary>Number of days until the mail is deleted; 0 to keep it.</summary>
    [JsonProperty("14")]
    public int ExpiryDays { get; set; }

    [JsonIgnore]
    public bool HasAttachment => ResourceRewards.Count + EquipmentRewards.Count > 0;

    /// <summary>State of a mail that needs no more action: attachments are claimed, or there are none and it is read.</summary>
    [JsonIgnore]
    public MailState FinalState => HasAttachment ? MailState.Claimed : MailState.Read;

    /// <summary>Time when the mail is deleted, if <see cref="ExpiryDays"/> is set.</summary>
    [JsonIgnore]
    public long ExpireTime => CreatedTime + (long)ExpiryDays * TimeHelper.SecondsInDay;

    public string GetContentText() => SenderType == FormattedSenderType && ContentArguments.Count > 0
        ? UtilityGame.Format(ContentKey.Localize(), [.. ContentArguments])
        : ContentKey.Localize();
}

public enum MailState { New, Read, Claimed }
