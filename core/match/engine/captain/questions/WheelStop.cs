namespace Vantrel.Core;

/// <summary>The point at which the manager stops the wheel for a ball.</summary>
public static class WheelStop
{
    const string PointerKey = "pointer_angle";
    const string SectorKey = "selected_sector";

    /// <param name="pointerAngle">In degrees.</param>
    /// <param name="sector">The sector at which the batsman aims, counted from 1.</param>
    public static NamedValues CreateAnswer(float pointerAngle, int sector) =>
        new() { FloatValues = { [PointerKey] = pointerAngle }, IntValues = { [SectorKey] = sector } };

    internal static void ApplyTo(RouletteWheel wheel, NamedValues? decision)
    {
        if (decision == null)
            return;
        int sector = decision.GetInt(SectorKey, 0);
        if (sector is >= 1 and <= Match.Sectors)
            wheel.SelectedSector = sector;
        wheel.PointerAngle = decision.GetFloat(PointerKey, wheel.PointerAngle);
    }
}
