namespace Eightfold;

/// <summary>Players who have applied to join the guild.</summary>
public sealed class PlayerGuildApplication
{
    /// <summary>In the order sent by the server.</summary>
    public List<GuildApplication> AllApplications { get; init; } = [];

    /// <summary>Whether there are new applications, which the guild screen has to load first.</summary>
    public bool IsNeedUpdate { get; set; }

    /// <summary>Reads the list of applications from a response. <see cref="IsNeedUpdate"/> is false, because the list is up to date.</summary>
    public static PlayerGuildApplication Read(ByteBuf buffer) => new() { AllApplications = buffer.GetJson<List<GuildApplication>>() };
}
