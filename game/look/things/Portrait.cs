/*
 * Draws a portrait with round corners from a fixed table of people, dressed in the colours of a
 * kit. Draw picks the person and the wall by number, clips to the frame, then paints from back to
 * front: PortraitHair.Back, Shoulders, Head and PortraitHair.Front. Head in turn calls Whiskers,
 * Eye and Mouth. All of these share one set of units, 280 to the width of the frame, with the
 * origin near the eyes, so a shape moved in one may need a matching change in another.
 */
namespace Vantrel.Look;

/// <summary>Friendly faces of managers and players, each addressed by its number: head and shoulders in the club's colours.</summary>
public static class Portrait
{
    enum Beard { None, Stubble, Full, Goatee, Moustache }

    /// <summary>
    /// Skin and HairColor are RGB without alpha, which Hue.Of makes opaque. Soft selects a narrower
    /// jaw, winged lashes, thinner brows and full lips, but Laughs decides the mouth before Soft
    /// does.
    /// </summary>
    sealed record Person(uint Skin, uint HairColor, Headwear Top, Beard Beard = Beard.None, bool Soft = false, bool Glasses = false, bool Laughs = false);

    /// <summary>
    /// The position in this table is the person's number, so inserting or moving an entry gives
    /// existing numbers another face. A new length does the same to numbers past the end.
    /// </summary>
    static readonly Person[] people =
    [
        new(0xC98A5E, 0x2A1A1E, Headwear.Parted, Laughs: true),
        new(0xF2BE98, 0xD9A441, Headwear.Quiff, Beard.Stubble),
        new(0x7A4A30, 0x1E1418, Headwear.Cropped, Laughs: true),
        new(0xD59A6C, 0x3A2018, Headwear.Long, Soft: true),
        new(0xB97A52, 0x1E1418, Headwear.Parted, Beard.Full),
        new(0xF0B48C, 0x9A9DB0, Headwear.Cropped, Beard.Moustache, Glasses: true),
        new(0x8A5637, 0x24141A, Headwear.Afro, Soft: true, Laughs: true),
        new(0xF5C6A2, 0xB5502A, Headwear.Quiff, Beard.Full, Laughs: true),
        new(0xC08458, 0x1E1418, Headwear.Turban, Beard.Full),
        new(0xF5C9A8, 0xE3B455, Headwear.Bob, Soft: true, Laughs: true),
        new(0x6A3F28, 0x1E1418, Headwear.None, Beard.Goatee),
        new(0xE0A878, 0x5A3220, Headwear.Curly, Glasses: true, Laughs: true),
        new(0xCB9064, 0x2A1A1E, Headwear.Scarf, Soft: true),
        new(0xF0B48C, 0x6E3A1E, Headwear.Bun, Soft: true, Glasses: true),
        new(0x9A6440, 0x24141A, Headwear.Curly, Beard.Stubble),
        new(0xEDBB94, 0xC9CBD8, Headwear.Bob, Soft: true, Glasses: true),
    ];

    /// <summary>
    /// With 5 walls for 16 people, a face that comes round again gets another wall: numbers 0 and
    /// 16 share a face, but take walls 0 and 1.
    /// </summary>
    static readonly SKColor[] walls = [Hue.Of(0x5B86F7), Hue.Of(0x3FB7C9), Hue.Of(0x9B7BF2), Hue.Of(0xF2A65A), Hue.Of(0x62B96B)];

    /// <summary>
    /// Numbers from here on are valid too, and start again at the first face.
    /// </summary>
    public static int Count => people.Length;

    /// <param name="cap">Whether the club's cap covers the hair.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int number, Kit kit, bool cap = false)
    {
        var (_, shirt, trim) = kit;
        // The cast to uint keeps the index in range for negative numbers: -1 becomes 4294967295,
        // whose remainder by 16 is 15, where a plain remainder would stay -1.
        var person = people[(int)((uint)number % people.Length)];
        SKColor skin = Hue.Of(person.Skin), hair = Hue.Of(person.HairColor);
        // A turban or headscarf stays on in place of the cap.
        var top = cap && person.Top is not (Headwear.Turban or Headwear.Scarf) ? Headwear.Cap : person.Top;

        canvas.Save();
        // The clip holds until Restore, so shapes may run past the frame, as the shoulders do down
        // to 170.
        using (var frame = new SKRoundRect(Drawing.Around(x, y, size / 2), size * .22f)) canvas.ClipRoundRect(frame, antialias: true);
        var wall = walls[(int)((uint)number % walls.Length)];
        canvas.Box(Drawing.Around(x, y, size / 2), 0, Fill.Down(wall.Lighter(.25f), wall.Darker(.25f)));
        // The origin lies 280 * .035 = 9.8 units below the middle, which leaves room for high
        // hair: the frame's top is then near -150, and the bun reaches -148.
        using (canvas.At(x, y + size * .035f, size / 280))
        {
            // Back gets the person's own hair rather than top, so long hair still shows below a
            // cap. A bun is left out, because it would stand above the cap's crown, which ends at
            // -126.
            if (!(cap && person.Top == Headwear.Bun)) PortraitHair.Back(canvas, person.Top, hair, shirt);
            Shoulders(canvas, shirt, trim, skin);
            Head(canvas, person, skin, hair);
            PortraitHair.Front(canvas, top, hair, shirt, trim);
        }
        canvas.Restore();
    }

    static void Shoulders(SKCanvas canvas, SKColor shirt, SKColor trim, SKColor skin)
    {
        const string Body = "M-128 170 C-126 112 -88 98 -32 84 L32 84 C88 98 126 112 128 170 Z";
        canvas.Shape(Body, Fill.Across(shirt.Lighter(.12f), shirt, shirt.Darker(.25f)));
        // The neck starts at 40, well above the chin, so that the head drawn later hides its upper
        // end. Its darker tones at the top read as the shade of the chin.
        canvas.Shape("M-29 40 H29 V80 C29 96 14 112 0 116 C-14 112 -29 96 -29 80 Z", Fill.Down(skin.Darker(.32f), skin.Darker(.3f), skin.Darker(.1f)));
        foreach (int side in Pen.Sides)
        {
            // The collar is written for the left side and mirrored for the right. The mirroring
            // ends with each pass of the loop, so it does not carry over to the next.
            using var mirrored = canvas.Mirrored(side > 0);
            canvas.Shape("M-29 72 C-42 76 -54 86 -58 96 L-32 134 L0 116 C-14 110 -27 94 -29 72 Z", side > 0 ? trim.Darker(.14f) : trim);
        }
    }

    static void Head(SKCanvas canvas, Person person, SKColor skin, SKColor hair)
    {
        foreach (int side in Pen.Sides)
        {
            // Ears come before the face, which covers their inner part.
            canvas.Oval(side * 61, 6, 11, 16, skin.Darker(.14f));
            canvas.Oval(side * 62, 7, 5, 9, skin.Darker(.28f));
        }
        string face = person.Soft
            ? "M-61 -30 C-64 6 -58 33 -42 52 C-30 66 -13 77 0 77 C13 77 30 66 42 52 C58 33 64 6 61 -30 C58 -78 30 -94 0 -94 C-30 -94 -58 -78 -61 -30 Z"
            : "M-61 -34 C-64 8 -61 38 -48 56 C-36 72 -18 80 0 80 C18 80 36 72 48 56 C61 38 64 8 61 -34 C58 -80 30 -96 0 -96 C-30 -96 -58 -80 -61 -34 Z";
        canvas.Shape(face, Fill.Across(skin.Lighter(.16f), skin.Lighter(.04f), skin, skin.Darker(.14f)));
        canvas.SoftOval(-37, 30, 13, 9, Hue.Of(0xF2604A).Faint(.26f), 5);
        canvas.SoftOval(37, 30, 13, 9, Hue.Of(0xF2604A).Faint(.26f), 5);
        // The beard must come before the nose and the mouth, or it would cover them.
        Whiskers(canvas, person.Beard, hair);
        foreach (int side in Pen.Sides) Eye(canvas, side, person.Soft, hair);
        canvas.Shape("M-7 31 C-4 36 5 36 8 30", skin.Darker(.42f), 2.8f);
        Mouth(canvas, person, skin);
        if (!person.Glasses) return;
        foreach (int side in Pen.Sides)
        {
            canvas.Box(side * 28 - 22, -15, 44, 38, 16, SKColors.White.Faint(.16f));
            canvas.Outline(SKRect.Create(side * 28 - 23, -16, 46, 40), 17, Hue.Of(0x28304F), 4);
        }
        // The bridge spans -5 to 5, the gap between the frames, as 28 - 23 = 5. The arms start at
        // the outer edges, 28 + 23 = 51. Moving the lenses means moving these too.
        canvas.Shape("M-5 0 C-3 -4 3 -4 5 0 M-51 -2 L-62 -5 M51 -2 L62 -5", Hue.Of(0x28304F), 4);
    }

    static void Eye(SKCanvas canvas, int side, bool soft, SKColor hair)
    {
        var dark = Hue.Of(0x24141F);
        using var at = canvas.At(side * 28, 3);
        // The shapes below are those of the eye on the right; the other is its mirror image.
        using var mirrored = canvas.Mirrored(side < 0);
        canvas.Shape("M-15 3 C-10 -12 9 -13 16 -1 C13 11 -9 13 -15 3 Z", SKColors.White);
        canvas.Disc(0, -.5f, 9.4f, Hue.Of(0x5A3322));
        canvas.Disc(0, -.5f, 5.4f, dark);
        // Multiplying by side undoes the mirroring, so both eyes catch the light on the same side:
        // the glints lie at 28 - 3.4 and -28 - 3.4.
        canvas.Disc(-3.4f * side, -4.5f, 3.2f, SKColors.White);
        canvas.Shape(soft ? "M-16 3 C-10 -13 9 -14 17 -2 L22 -6" : "M-16 3 C-10 -13 9 -14 17 -1", dark, soft ? 4 : 3.2f);
        // Bright hair gets darker brows, so that they stand out from the skin. The blond 0xD9A441
        // has a brightness of about .66 and is darkened; the red 0xB5502A has about .42 and is
        // kept.
        var brow = hair.Brightness() > .5f ? hair.Darker(.35f) : hair;
        canvas.Shape("M-14 -21 C-6 -28 9 -29 19 -20", brow, soft ? 4.6f : 7);
    }

    static void Mouth(SKCanvas canvas, Person person, SKColor skin)
    {
        // This is asked first, so a person who is both Soft and laughing gets the open mouth.
        if (person.Laughs)
        {
            const string Open = "M-22 45 C-10 49 10 49 22 45 C20 61 10 67 0 67 C-10 67 -20 61 -22 45 Z";
            canvas.Shape(Open, Hue.Of(0x7A1F38));
            canvas.Shape("M-20.5 47 C-10 50 10 50 20.5 47 C19 52 18 54 16 56 C8 58 -8 58 -16 56 C-18 54 -19 52 -20.5 47 Z", SKColors.White);
        }
        else if (person.Soft)
        {
            canvas.Shape("M-15 49 C-8 46 -4 45.5 0 47 C4 45.5 8 46 15 49 C9 62 -9 62 -15 49 Z", Hue.Of(0xC9525A).Mix(skin, .2f));
            canvas.Shape("M-20 46 C-10 54.5 10 54.5 20 46", Hue.Of(0x7E2A3C), 2.6f);
        }
        else canvas.Shape("M-21 47 C-10 58 10 58 21 47", Hue.Of(0x7E2A3C).Mix(skin, .15f), 4.4f);
    }

    static void Whiskers(SKCanvas canvas, Beard beard, SKColor hair)
    {
        // Ends at 90, below the chin at 77 or 80, so the beard hangs over the edge of the face.
        const string Full = "M-62 -8 C-64 42 -50 88 0 90 C50 88 64 42 62 -8 C56 18 50 32 36 36 C22 32 10 37 0 38 C-10 37 -22 32 -36 36 C-50 32 -56 18 -62 -8 Z";
        // None has no case and draws nothing.
        switch (beard)
        {
            case Beard.Stubble:
                // Nearly transparent, so the skin shows through as it does between short hairs.
                canvas.Shape("M-61 0 C-60 40 -46 80 0 80 C46 80 60 40 61 0 C56 22 48 34 36 37 C22 33 10 38 0 39 C-10 38 -22 33 -36 37 "
                + "C-48 34 -56 22 -61 0 Z", hair.Faint(.22f)); break;
            case Beard.Full: canvas.Shape(Full, Fill.Down(hair.Lighter(.06f), hair, hair.Darker(.2f))); break;
            case Beard.Goatee: canvas.Shape("M-27 40 C-30 68 -18 88 0 88 C18 88 30 68 27 40 C12 34 -12 34 -27 40 Z", hair); break;
            case Beard.Moustache: canvas.Shape("M0 39 C-8 32 -26 36 -32 50 C-20 47 -8 49 0 46 C8 49 20 47 32 50 C26 36 8 32 0 39 Z", hair); break;
        }
    }
}
