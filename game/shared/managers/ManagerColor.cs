namespace Vantrel.Game;

/// <summary>The colour of a manager's name, which depends on their level.</summary>
static class ManagerColor
{
    public static SKColor Of(int level) => Palette.HexToColor(ManagerScale.GetColor(level)).Lighten(.5f);

    public static SKColor Of(User manager) => Of(manager.ManagerLevel);
}
