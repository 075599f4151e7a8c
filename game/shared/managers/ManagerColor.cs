namespace Vantrel.Game;

/// <summary>The colour in which a manager's name is written, which depends on the manager's level.</summary>
static class ManagerColor
{
    public static SKColor Of(int level) => Palette.HexToColor(ManagerScale.Color(level)).Lighter(.4f);

    public static SKColor Of(User manager) => Of(manager.ManagerLevel);
}
