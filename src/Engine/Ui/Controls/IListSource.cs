namespace Eightfold.Engine;

/// <summary>Data source of a <see cref="ListView"/>.</summary>
public interface IListSource
{
    int Count { get; }

    /// <summary>Height of a row, or its width in a horizontal list.</summary>
    float SizeOf(int index);

    /// <summary>Returns the cell for a row: one from <see cref="ListView.TakeCell{T}(Template)"/>, filled with the row's data.</summary>
    ListCell CellAt(ListView list, int index);
}
