using System.Formats.Nrbf;
using System.Numerics;
using System.Text;

namespace Rondeva.Tracks;

/// <summary>The two streams that an own track is kept in, in Microsoft's binary format for objects: a count, and an obstacle.</summary>
static class ObstacleRecord
{
    const string Library = "Rondeva", Class = "Obstacle+ObstacleData";
    const byte Header = 0, SystemClass = 4, OwnClass = 5, Reference = 9, End = 11, LibraryName = 12, Numbers = 15;
    const byte Primitive = 0, PrimitiveArray = 7;
    const byte Boolean = 1, Int32 = 8, Single = 11;

    /// <summary>A member's name and its value, in the order of the file.</summary>
    static (string Name, object Value)[] Members(ObstacleData it) =>
    [
        ("obsID", it.obsID), ("position", new[] { it.position.X, it.position.Y, 0 }), ("rotation", it.rotation), ("scale", new[] { it.scale.X, it.scale.Y, 1 }),
        ("isVelocity", it.isVelocity), ("velocityHor", it.velocityHor), ("velocityVer", it.velocityVer),
        ("isRotation", it.isRotation), ("rotationAngle", it.rotationAngle), ("rotationSpeed", it.rotationSpeed), ("rotationPause", it.rotationPause),
        ("rotationMode", it.rotationMode), ("rotationTime", it.rotationTime), ("rotationForward", it.rotationForward),
        ("isMovement", it.isMovement), ("movementSpeed", it.movementSpeed), ("movementPause", it.movementPause),
        ("movementMode", it.movementMode), ("movementForward", it.movementForward),
        ("countCoor", it.coordinates.Count), ("xCoor", it.coordinates.Select(point => point.X).ToArray()),
        ("yCoor", it.coordinates.Select(point => point.Y).ToArray()),
        ("zCoor", it.coordinates.Select(_ => -0.1f).ToArray()), ("isKiller", it.isKiller),
    ];

    public static void WriteCount(Stream stream, int count)
    {
        using var file = Begin(stream);
        file.Write(SystemClass);
        file.Write(1);
        file.Write("System.Int32");
        file.Write(1);
        file.Write("m_value");
        file.Write(Primitive);
        file.Write(Int32);
        file.Write(count);
        file.Write(End);
    }

    public static int ReadCount(Stream stream) => NrbfDecoder.Decode(stream, leaveOpen: true) switch
    {
        PrimitiveTypeRecord<int> number => number.Value,
        ClassRecord boxed => boxed.GetInt32("m_value"),
        _ => throw new InvalidDataException("There is no count in it."),
    };

    public static void Write(Stream stream, ObstacleData obstacle)
    {
        var members = Members(obstacle);
        using var file = Begin(stream);
        file.Write(LibraryName);
        file.Write(2);
        file.Write(Library);
        file.Write(OwnClass);
        file.Write(1);
        file.Write(Class);
        file.Write(members.Length);
        foreach (var (name, _) in members)
            file.Write(name);
        foreach (var (_, value) in members)
            file.Write(value is float[]? PrimitiveArray : Primitive);
        foreach (var (_, value) in members)
            file.Write(value switch { int => Int32, bool => Boolean, _ => Single });
        file.Write(2);
        List<float[]> arrays = [];
        int Identity(float[] array)
        {
            arrays.Add(array);
            return arrays.Count + 2;
        }
        foreach (var (_, value) in members)
            switch (value)
            {
                case int number:
                    file.Write(number);
                    break;
                case float number:
                    file.Write(number);
                    break;
                case bool flag:
                    file.Write(flag);
                    break;
                case float[] array:
                    file.Write(Reference);
                    file.Write(Identity(array));
                    break;
            }
        for (var i = 0; i < arrays.Count; i++)
        {
            file.Write(Numbers);
            file.Write(i + 3);
            file.Write(arrays[i].Length);
            file.Write(Single);
            foreach (var number in arrays[i])
                file.Write(number);
        }
        file.Write(End);
    }

    /// <summary>Throws for whatever is no obstacle.</summary>
    public static ObstacleData Read(Stream stream)
    {
        var file = NrbfDecoder.DecodeClassRecord(stream, leaveOpen: true);
        if (file.TypeName.FullName != Class)
            throw new InvalidDataException($"It holds {file.TypeName.FullName}.");
        float Number(string name) => Finite(file.GetSingle(name));
        float[] Row(string name) => [.. ((SZArrayRecord<float>)file.GetArrayRecord(name)!).GetArray().Select(Finite)];
        var (position, scale, x, y) = (Row("position"), Row("scale"), Row("xCoor"), Row("yCoor"));
        if (file.GetInt32("countCoor") != x.Length || x.Length != y.Length || x.Length > ObstacleData.MostPoints)
            throw new InvalidDataException("Its path has no sound length.");
        return new()
        {
            obsID = file.GetInt32("obsID"), position = new(position[0], position[1]), rotation = Number("rotation"), scale = new(scale[0], scale[1]),
            isVelocity = file.GetBoolean("isVelocity"), velocityHor = Number("velocityHor"), velocityVer = Number("velocityVer"),
            isRotation = file.GetBoolean("isRotation"), rotationAngle = Number("rotationAngle"), rotationSpeed = Number("rotationSpeed"),
            rotationPause = Number("rotationPause"),
            rotationMode = file.GetInt32("rotationMode"), rotationTime = Number("rotationTime"), rotationForward = file.GetBoolean("rotationForward"),
            isMovement = file.GetBoolean("isMovement"), movementSpeed = Number("movementSpeed"), movementPause = Number("movementPause"),
            movementMode = file.GetInt32("movementMode"), movementForward = file.GetBoolean("movementForward"),
            coordinates = [.. x.Zip(y, (across, up) => new Vector2(across, up))],
            isKiller = file.GetBoolean("isKiller"),
        };
    }

    static float Finite(float number) => float.IsFinite(number) ? number : throw new InvalidDataException("A number in it has no end.");

    static BinaryWriter Begin(Stream stream)
    {
        var file = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        file.Write(Header);
        file.Write(1);
        file.Write(-1);
        file.Write(1);
        file.Write(0);
        return file;
    }
}
