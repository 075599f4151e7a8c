namespace Vantrel.Core;

/// <summary>Why something can't be paid for.</summary>
public static class TooLittle
{
    public const string Money = "You don't have enough club money!";

    public static string Glintcoins(int price, int held) => $"It takes {Quantity.Of(price, "Glintcoin")}, and you have {held}.";
}
