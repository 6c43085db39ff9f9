namespace Orvane.Rules;

public partial class QV_Region
{
    public bool battleSymbol { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool isInBattle => throw new NotImplementedException();
    public void setInBattle(bool battleState) => throw new NotImplementedException();
    public void decreaseMultiStackAttack() => throw new NotImplementedException();

    public RegionAnchorBombed? bombed => throw new NotImplementedException();
    public bool isBombed => throw new NotImplementedException();
    /// <summary>Setting adds to what is there; only 0 clears. Whoever bombs calls <see cref="setBombed"/>, which also tells.</summary>
    public int bombedCount { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public int bombedCountRegion => throw new NotImplementedException();
    public int bombedCountStructure => throw new NotImplementedException();
    public void setBombed(int count) => throw new NotImplementedException();

    public bool isSupplySource { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public RegionAnchorSupply? supplySource => throw new NotImplementedException();
    public bool allowSupply { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool canSupply(QV_NationSide? side) => throw new NotImplementedException();
    public bool isSupplied() => throw new NotImplementedException();
    public void setSupplied(bool state) => throw new NotImplementedException();

    public void setFOW(bool state) => throw new NotImplementedException();
}
