namespace Vantrel.Game;

/// <summary>A five-over match that the server plays by itself.</summary>
[Page("F5Simulation", "Match", Icon.Cricket)]
public sealed record ToSimulationMatch(int Id) : Way;
