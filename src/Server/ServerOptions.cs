namespace Eightfold.Server;

/// <param name="DataFolder">Where the accounts live.</param>
/// <param name="Port">0 takes a free one.</param>
/// <param name="IsPublic">Whether other machines may connect; otherwise only this one.</param>
public sealed record ServerOptions(string DataFolder, int Port = 0, bool IsPublic = false);
