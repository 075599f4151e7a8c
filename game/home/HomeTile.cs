namespace Vantrel.Game;

/// <summary>A way from home to a place of the game, or to a cup that comes with a picture. One that is still locked says which level opens it.</summary>
public sealed class HomeTile : Touchable
{
    const float Sign = 42;

    readonly Node sign = new() { Width = Sign, Height = Sign };
    readonly Label name;
    readonly Medal medal;
    readonly string text;
    string source = "";

    public HomeTile(string text, Icon icon, SKColor color)
    {
        this.text = text;
        (Grow, Height) = (1, 78);
        name = new(text, Letter.SmallNote.In(Palette.Text)) { Align = .5f };
        medal = sign.Add(new Medal(icon, color, Sign));
        Add(new Panel
        {
            Corner = Space.SmallCorner, Gap = 2, Padding = new Inset(Space.Tiny, 0), Along = .5f,
            Children = [new Row { Along = .5f, Children = [sign] }, name],
        });
    }

    /// <summary>The manager level that opens the place; none: it is open.</summary>
    public int? OpensAt
    {
        get;
        set
        {
            field = value;
            name.Text = value == null ? text : $"{text}: level {value}";
            medal.Alpha = name.Alpha = value == null ? 1 : .5f;
        }
    }

    /// <param name="url">The picture in place of the sign.</param>
    /// <param name="identifier">The name under which it is kept.</param>
    public void Show(bool is_on, string url, string identifier)
    {
        Active = is_on;
        if (!is_on || source == url) return;
        source = url;
        sign.DestroyChildren();
        sign.Add(new Picture(url) { FileName = identifier, Otherwise = "LevelUp/league" });
    }
}
