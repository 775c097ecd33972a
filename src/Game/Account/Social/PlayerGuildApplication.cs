namespace Eightfold;

/// <summary>Players who have applied to join the guild.</summary>
public sealed class PlayerGuildApplication
{
    /// <summary>In the order sent by the server.</summary>
    public List<GuildApplication> AllApplications { get; init; } = [];

    /// <summary>Whether there are new applications, which the guild screen has to load first.</summary>
    public bool IsNeedUpdate { get; set; }

    /// <summary>The message contains only the list.</summary>
    public static PlayerGuildApplication Read(ByteBuf buffer) => new() { AllApplications = buffer.GetJson<List<GuildApplication>>() };
}
