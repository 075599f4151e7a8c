namespace Vantrel.Game;

/// <summary>In what colour a manager's name stands: it tells his level.</summary>
static class ManagerColor
{
    public static SKColor Of(int level) => Palette.HexToColor(ManagerScale.Color(level)).Lighter(.4f);

    public static SKColor Of(User manager) => Of(manager.ManagerLevel);
}
