namespace Eightfold.Engine;

/// <summary>Something of the user's that can't be read. It stays as it is until he has decided.</summary>
/// <param name="BeginAnew">Sets it aside and goes on without it; null when there is nothing to decide.</param>
/// <param name="CopyFrom">When its copy was made, which has taken its place; null when that is of no use either.</param>
/// <param name="Trouble">
/// Nothing is damaged: for this reason a folder can't keep anything, or a file can't be read. To begin anew is to try the folder again; with a
/// file the player has to begin the program again.
/// </param>
public sealed record DamagedFile(string Path, Action? BeginAnew, DateTime? CopyFrom = null, string? Trouble = null);

/// <summary>Neither a file nor its copy can be read.</summary>
public sealed class DamagedFileException(string path)
    : Exception($"{path} is damaged, and so is its copy. Put a good one in its place, or move it away to begin anew.")
{
    public string Path => path;
}
