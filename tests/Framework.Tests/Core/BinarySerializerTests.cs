/*
 * Tests the binary format of generated containers: its exact bytes, reading records back, reading
 * across versions, and refusing damaged data. The records at the end of the class supply the data,
 * and Full is the shared example that no test may change. Shelf and OldShelf have the same
 * container and class ids but different fields, so that one can be read as the other. Tests with
 * damaged or hostile bytes go through ReadWithinReason, which accepts an error or a record but
 * limits the memory used.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class BinarySerializerTests
{
    /// <summary>
    /// Nearly every stored field differs from its initial value, so a field lost in writing or
    /// reading shows up. The empty string, the empty row, the negative key and the characters
    /// outside ASCII cover the edge cases. NotStored keeps its initial 5, because a reader could
    /// not restore anything else.
    /// </summary>
    private static readonly Shelf Full = new()
    {
        Number = -7,
        Names = ["abc", "", "Größe 🐈"],
        IsOpen = true,
        Rows = [[1, 2, 3], [], [255]],
        Books = { [5] = new Book { Title = "Five", Volumes = [new Book { Title = "A" }, new Book()] }, [-1] = new Book() },
        Best = new Book { Title = "Best" },
    };

    [Fact]
    public void The_binary_format_never_changes()
    {
        var bytes = GeneratedContainer<One>.SerializeContainer(new One { Value = 7 });
        // The result has 28 bytes. The last four are the value 7, lowest byte first, and the byte
        // before them, at index 23, is the marker that another test overwrites. Saved data depends
        // on this layout, so a failure here means that existing data can no longer be read.
        Assert.Equal("01 0100 0100 13000000 0400 17000000 04000000 010101CC 01 07000000".Replace(" ", ""), Convert.ToHexString(bytes));

        var description = new byte[64];
        int end = 0;
        GeneratedContainer<Shelf>.SerializeDescriptionContainer(description, ref end);
        // The description starts with class 1 and its 6 fields, sorted by field number and not by
        // their order in the source. Class 2 follows once, although Books, Best and Volumes all
        // refer to it.
        Assert.Equal([1, 6, 1, 204, 2, 210, 208, 3, 200, 4, 209, 209, 201, 5, 211, 204, 2, 6, 2, 2, 2, 1, 208, 2, 210, 2], description[..end]);
    }

    [Fact]
    public void Reading_a_record_restores_all_its_fields()
    {
        var bytes = GeneratedContainer<Shelf>.SerializeContainer(Full);
        Assert.True(GeneratedContainer<Shelf>.DeserializeContainerSafe(bytes, out var shelf, out _));
        Assert.Equivalent(Full, shelf, strict: true);

        var alone = GeneratedClass<Shelf>.SerializeClass(Full);
        // Reading moves the offset forward. Ending exactly at the length proves that no byte was
        // left over or read twice.
        int offset = 0;
        Assert.Equivalent(Full, GeneratedClass<Shelf>.DeserializeClassUnsafe(alone, ref offset), strict: true);
        Assert.Equal(alone.Length, offset);
    }

    [Fact]
    public void Old_and_new_versions_of_a_record_can_read_each_other()
    {
        // OldShelf has to skip the fields 2, 4, 5 and 6, which it does not know. Field 9 is not in
        // the data, so Own keeps its initial 8.
        var old = GeneratedContainer<OldShelf>.DeserializeContainer(GeneratedContainer<Shelf>.SerializeContainer(Full));
        Assert.Equal((-7, true, 8), (old?.Number, old?.IsOpen, old?.Own));

        // The other way round, field 9 is skipped and the fields that are missing keep their
        // initial values, so Best stays null.
        var shelf = GeneratedContainer<Shelf>.DeserializeContainer(GeneratedContainer<OldShelf>.SerializeContainer(new OldShelf { Number = 4 }));
        Assert.Equivalent(new Shelf { Number = 4 }, shelf, strict: true);
    }

    [Fact]
    public void A_null_object_is_reported_and_written_as_an_empty_one()
    {
        using var log = new LogLines();
        // The null list comes back as an empty one and the null Book as a new Book, so null does
        // not survive a round trip.
        var bytes = GeneratedContainer<Shelf>.SerializeContainer(new Shelf { Names = null, Best = null });
        Assert.Equivalent(new Shelf { Best = new Book() }, GeneratedContainer<Shelf>.DeserializeContainer(bytes), strict: true);
        // The message contains the stack trace, so that a crash report shows where the object is missing.
        Assert.Contains(log.Errors, line => line.Contains("[QuorSerializer] NullRef type: \"Book\"") && line.Contains(nameof(A_null_object_is_reported_and_written_as_an_empty_one)));
    }

    [Fact]
    public void Lengths_up_to_65535_can_be_written_and_longer_ones_fail()
    {
        // 65,535 is the largest length that fits in two bytes, and each x takes one byte. Best is
        // set so that no null object is reported.
        var shelf = new Shelf { Rows = [new byte[40_000]], Names = [new string('x', 65_535)], Best = new Book() };
        var bytes = GeneratedContainer<Shelf>.SerializeContainer(shelf);
        Assert.Equal(40_000, GeneratedContainer<Shelf>.DeserializeContainer(bytes)?.Rows[0].Length);
        // OldShelf knows neither the names nor the rows, so this checks that long values can be
        // skipped as well.
        Assert.NotNull(GeneratedContainer<OldShelf>.DeserializeContainer(bytes));

        // One more character no longer fits. The safe variant returns false and hands out the
        // exception instead of throwing it.
        shelf.Names = [new string('x', 65_536)];
        Assert.False(GeneratedContainer<Shelf>.SerializeContainerSafe(shelf, out _, out var error));
        Assert.IsType<InvalidDataException>(error);
    }

    [Fact]
    public void A_wrong_version_or_root_class_is_named_in_the_error()
    {
        var bytes = GeneratedContainer<One>.SerializeContainer(new One());
        // Index 23 is the marker between the description and the content.
        bytes[23] = 9;
        var error = Assert.Throws<InvalidDataException>(() => GeneratedContainer<One>.DeserializeContainer(bytes));
        Assert.Equal("OneGeneratedContainer. DeserializeContent. wrong marker. has: 9, wait: 1", error.Message);
        // The marker is still wrong, but the format version is checked first and so determines the
        // message.
        bytes[0] = 2;
        error = Assert.Throws<InvalidDataException>(() => GeneratedContainer<One>.DeserializeContainer(bytes));
        Assert.Equal("[Serializer] Required version not equal to supported. required 2", error.Message);
    }

    [Fact]
    public void Damaged_data_gives_an_error_or_a_record_and_never_allocates_too_much_memory()
    {
        var whole = GeneratedContainer<Shelf>.SerializeContainer(Full);
        // A stream cut off at any point, even just before its last byte, must be refused and not
        // read as a shorter record.
        for (int length = 0; length < whole.Length; length++)
            Assert.Throws<InvalidDataException>(() => GeneratedContainer<Shelf>.DeserializeContainer(whole[..length]));

        // Flips each bit of each byte in turn. Some flips only change a value and still give a
        // record, so both outcomes are accepted. Reading as OldShelf also sends the damage through
        // the code that skips unknown fields.
        for (int i = 0; i < whole.Length; i++)
        {
            for (int bit = 0; bit < 8; bit++)
            {
                var damaged = whole.ToArray();
                damaged[i] ^= (byte)(1 << bit);
                ReadWithinReason<Shelf>(damaged);
                ReadWithinReason<OldShelf>(damaged);
            }
        }
    }

    /// <summary>Tests data that would loop forever, nest endlessly, or allocate far more memory than its size.</summary>
    [Theory]
    [InlineData("a class inside itself", new byte[] { 1, 1, 7, 50, 50, 1, 1, 50 }, new byte[] { 1, 1, 1, 1 })]
    [InlineData("items without bytes", new byte[] { 1, 1, 7, 210, 210, 215 }, new byte[] { 255, 255, 255, 255, 255, 255, 255, 255 })]
    [InlineData("known items without fields", new byte[] { 1, 1, 5, 211, 204, 2, 2, 0 }, new byte[] { 4, 0, 0, 0, 0, 0, 0, 0 })]
    public void Malicious_type_descriptions_take_little_time_and_memory(string _, byte[] description, byte[] content)
    {
        // Builds a stream by hand: a header of 19 bytes with the format version at index 0 and the
        // description length at index 9, then the description, the marker 1 and the content. The
        // length has to fit in one byte here.
        ReadWithinReason<Shelf>([1, 0, 0, 0, 0, 0, 0, 0, 0, (byte)description.Length, 0, 0, 0, 0, 0, 0, 0, 0, 0, .. description, 1, .. content]);
    }

    [Fact]
    public void Deeply_nested_values_do_not_overflow_the_stack()
    {
        byte[] nested = [1, 1, 7, .. Enumerable.Repeat((byte)210, 60_000), 204];
        // The description has 60,004 bytes, so its length needs both bytes: 100 at index 9 and 234
        // at index 10, as 234 * 256 + 100 = 60,004.
        byte[] stream = [1, 0, 0, 0, 0, 0, 0, 0, 0, (byte)nested.Length, (byte)(nested.Length >> 8), 0, 0, 0, 0, 0, 0, 0, 0, .. nested, 1,
            .. new byte[] { 1, 0, 1, 0, 1, 0 }];
        ReadWithinReason<Shelf>(stream);

        // Nested lists, each of which claims to fill the rest of the data.
        ReadWithinReason<Shelf>(
            [1, 0, 0, 0, 0, 0, 0, 0, 0, 9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 6, 2, 2, 1, 2, 210, 2, 1, .. Enumerable.Repeat((byte)255, 70_000)]);

        // This nesting is valid data, a thousand books inside each other. Writing it happens
        // outside the try block, so the serializer must manage that depth without an error.
        var book = new Book();
        for (int i = 0; i < 1000; i++) book = new Book { Volumes = [book] };
        ReadWithinReason<Shelf>(GeneratedContainer<Shelf>.SerializeContainer(new Shelf { Best = book }));
    }

    /// <summary>
    /// Reads the bytes and fails if that allocates more than 100,000 bytes plus 200 for each byte
    /// of input: 1,000 bytes may use 300,000. The counter belongs to the current thread, so tests
    /// running in parallel do not disturb it. Exceptions of other kinds than the two caught here
    /// fail the test.
    /// </summary>
    private static void ReadWithinReason<T>(byte[] bytes) where T : class, new()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        try
        {
            GeneratedContainer<T>.DeserializeContainer(bytes);
        }
        catch (Exception e) when (e is InvalidDataException or ArgumentException)
        {
            // An error is a valid result.
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000 + 200L * bytes.Length);
    }

    /// <summary>A record with every kind of field.</summary>
    [QuorSerializerContainer(containerId: 3, classId: 1, containerVersion: 2)]
    public sealed class Shelf
    {
        [QuorSerializerField(1)] public int Number;
        [QuorSerializerField(2)] public List<string>? Names = [];
        [QuorSerializerField(5)] public Dictionary<int, Book> Books = [];
        [QuorSerializerField(3)] public bool IsOpen { get; set; }
        [QuorSerializerField(4)] public byte[][] Rows = [];
        [QuorSerializerField(6)] public Book? Best;
        /// <summary>
        /// Has no field number, so it is neither written nor part of the description.
        /// </summary>
        public int NotStored = 5;
    }

    [QuorSerializerClass(2)]
    public sealed class Book
    {
        [QuorSerializerField(1)] public string Title = "";
        /// <summary>
        /// A Book can contain books, which makes the type description refer to itself.
        /// </summary>
        [QuorSerializerField(2)] public List<Book> Volumes = [];
    }

    /// <summary>An older version of <see cref="Shelf"/>, with fewer fields and one that was removed later.</summary>
    [QuorSerializerContainer(containerId: 3, classId: 1, containerVersion: 1)]
    public sealed class OldShelf
    {
        [QuorSerializerField(1)] public int Number;
        [QuorSerializerField(3)] public bool IsOpen;
        [QuorSerializerField(9)] public int Own = 8;
    }

    [QuorSerializerContainer(containerId: 1, classId: 1, containerVersion: 1)]
    public sealed class One
    {
        [QuorSerializerField(1)] public int Value;
    }
}
