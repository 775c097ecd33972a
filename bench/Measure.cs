using System.Diagnostics;

namespace Eightfold.Bench;

/// <summary>Something that must be fast, beside what it is compared to.</summary>
internal abstract class Measure(string name, double aim)
{
    public string Name => name;

    /// <summary>The most that <see cref="Run"/> may answer.</summary>
    public double Aim => aim;

    public abstract double Run();

    /// <summary>Runs both in turn, so that whatever else the machine does hits both, and answers the medians in seconds.</summary>
    protected static (double Ours, double Other) Medians(int rounds, Action ours, Action other)
    {
        var (mine, theirs) = (new double[rounds], new double[rounds]);
        ours();
        other();
        for (var i = 0; i < rounds; i++)
        {
            mine[i] = Time(ours);
            theirs[i] = Time(other);
        }
        return (Median(mine), Median(theirs));
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}
