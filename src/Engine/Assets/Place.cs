namespace Eightfold.Engine;

/// <summary>Where something stands in a file, for those who have to mend it.</summary>
internal readonly record struct Place(string File, int Line)
{
    public string Name(string problem) => Line > 0 ? $"{File}({Line}): {problem}" : $"{File}: {problem}";
}
