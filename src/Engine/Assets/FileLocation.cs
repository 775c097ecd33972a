namespace Eightfold.Engine;

/// <summary>Location in a content file, for error messages.</summary>
internal readonly record struct FileLocation(string File, int Line)
{
    public string Describe(string problem) => Line > 0 ? $"{File}({Line}): {problem}" : $"{File}: {problem}";
}
