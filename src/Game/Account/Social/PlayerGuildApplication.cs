namespace Eightfold;

/// <summary>Who waits for the guild master's answer.</summary>
public sealed class PlayerGuildApplication
{
    /// <summary>In the server's order.</summary>
    public List<GuildVerifyApplication> AllApplications { get; init; } = [];

    /// <summary>The server told of new ones: the guild screen asks first.</summary>
    public bool IsNeedUpdate { get; set; }

    /// <summary>They travel as a bare list.</summary>
    public static PlayerGuildApplication Read(ByteBuf buffer) => new() { AllApplications = buffer.GetJson<List<GuildVerifyApplication>>() };
}
