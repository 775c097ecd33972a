namespace Eightfold.Engine.Synthesis;

/// <summary>What makes a layer sound.</summary>
internal enum Wave { Sine, Triangle, Saw, Square, Noise, String }
