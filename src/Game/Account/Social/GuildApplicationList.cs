namespace Eightfold;

/// <summary>Players who have applied to join the guild.</summary>
public sealed class GuildApplicationList
{
    /// <summary>Applications in the order sent by the server.</summary>
    public List<GuildApplication> Applications { get; init; } = [];

    /// <summary>Whether there are new applications, which the guild screen has to load first.</summary>
    public bool NeedsReload { get; set; }

    /// <summary>Reads the list of applications from a response. <see cref="NeedsReload"/> is false, because the list is up to date.</summary>
    public static GuildApplicationList Read(ByteBuf buffer) => new() { Applications = buffer.GetJson<List<GuildApplication>>() };
}
