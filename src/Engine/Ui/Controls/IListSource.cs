namespace Eightfold.Engine;

/// <summary>What a <see cref="ListView"/> shows.</summary>
public interface IListSource
{
    int Count { get; }

    /// <summary>The height of a row, or its width in a list that runs sideways.</summary>
    float SizeOf(int index);

    /// <summary>A cell that shows this row: one from <see cref="ListView.Take{T}(Template)"/>, filled.</summary>
    ListCell CellAt(ListView list, int index);
}
