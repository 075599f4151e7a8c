namespace Vantrel.Game;

/// <summary>All that the assistant explains to a manager; each lesson stands with its feature. The settings have her begin anew.</summary>
static partial class Lessons;
